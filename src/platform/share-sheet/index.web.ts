import type { ShareSheet } from "./contract";
import { shareSheetActions } from "./sheet-store";

export const shareSheet: ShareSheet = { open: shareSheetActions.open };
