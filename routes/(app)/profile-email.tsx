export { EmailChangeSheetScreen as default } from "#/src/features/account/profile-change/email-change-sheet-screen";
