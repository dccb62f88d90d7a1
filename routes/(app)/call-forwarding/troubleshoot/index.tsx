export { TroubleshootListScreen as default } from "#/src/features/call-forwarding/troubleshoot/screens";
