export { ConsentSignatureSheetScreen as default } from "#/src/features/compliance/copies/signature-sheet";
