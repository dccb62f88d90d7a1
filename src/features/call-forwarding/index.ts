export * from "./flow/debug-mocks";
export { CallForwardingCallOverlay } from "./picker/call-overlay";
