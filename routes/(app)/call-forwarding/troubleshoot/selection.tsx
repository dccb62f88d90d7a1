export { TroubleshootSelectionScreen as default } from "#/src/features/call-forwarding/troubleshoot/screens";
