export { CallForwardingEntryScreen as default } from "#/src/features/call-forwarding/setup/entry-screen";
