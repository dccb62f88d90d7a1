import { createContext, type RefObject, use } from "react";
import type { ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import type { CallMoreOptionsRouteConfig, CallMoreOptionsRouteName } from "./routes";

/** The height that was last requested for the sheet, or to which the user dragged it. */
export type SheetLayoutIntent = "partial" | "expanded";

export interface CallMoreOptionsSheetControls {
  route: CallMoreOptionsRouteName;
  activeRouteConfig: CallMoreOptionsRouteConfig;
  isOpen: boolean;
  sheetLayoutIntent: SheetLayoutIntent;
  sheetRef: RefObject<ModalBottomSheetHandle | null>;
  /** Does nothing while the sheet is closed: a page may call it late, after it has waited for an answer. */
  navigate(route: CallMoreOptionsRouteName): void;
  dismiss(): void;
  expand(): void;
  partialExpand(): void;
  onOpenChange(open: boolean): void;
  setSheetLayoutIntent(intent: SheetLayoutIntent): void;
}

export const CallMoreOptionsSheetContext = createContext<CallMoreOptionsSheetControls | null>(null);

export function useCallMoreOptionsSheet(): CallMoreOptionsSheetControls {
  const sheet = use(CallMoreOptionsSheetContext);
  if (!sheet) throw new Error("useCallMoreOptionsSheet must be used inside CallMoreOptionsSheetRoot");
  return sheet;
}
