export { CallHistoryScreen as default } from "#/src/features/contacts/call-history/call-history-screen";
