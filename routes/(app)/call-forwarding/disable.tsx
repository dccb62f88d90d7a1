export { DisableCallForwardingScreen as default } from "#/src/features/call-forwarding/setup/setup-screens";
