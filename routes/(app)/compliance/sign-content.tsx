export { SignContentScreen as default } from "#/src/features/compliance/steps/sign-content-screen";
