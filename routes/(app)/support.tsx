export { SupportScreen as default } from "#/src/features/support/support-screen";
