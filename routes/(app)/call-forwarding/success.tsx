export { SuccessScreen as default } from "#/src/features/call-forwarding/results/success-screen";
