export * from "./flow/debug-mocks";
export { CallForwardingCallOverlay } from "./picker/call-overlay";
export { useStopForwarding } from "./setup/use-stop-forwarding";
