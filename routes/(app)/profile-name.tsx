export { NameChangeSheetScreen as default } from "#/src/features/account/profile-change/name-change-sheet-screen";
