export { SuccessScreen as default } from "#/src/features/account/delete-account/success-screen";
