export { CallForwardingFlowLayout as default } from "#/src/features/call-forwarding/flow/flow-layout";
