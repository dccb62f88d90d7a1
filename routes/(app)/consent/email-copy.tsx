export { ConsentEmailCopySheetScreen as default } from "#/src/features/compliance/copies/email-copy-sheet";
