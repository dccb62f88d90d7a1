export * from "./flow/debug-mocks";
export { useStopForwarding } from "./setup/use-stop-forwarding";
