export { ConsentPaperCopySheetScreen as default } from "#/src/features/compliance/copies/paper-copy-sheet";
