export { VerifyingScreen as default } from "#/src/features/call-forwarding/verification/verifying-screen";
