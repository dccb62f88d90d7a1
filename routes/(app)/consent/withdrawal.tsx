export { ConsentWithdrawalSheetScreen as default } from "#/src/features/compliance/copies/withdrawal-sheet";
