import { createContext, type RefObject, use } from "react";
import type { ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import type { CallMoreOptionsRouteConfig, CallMoreOptionsRouteName } from "./routes";

/** What the sheet was last asked to be, or was dragged to. */
export type SheetLayoutIntent = "partial" | "expanded";

export interface CallMoreOptionsSheetControls {
  route: CallMoreOptionsRouteName;
  activeRouteConfig: CallMoreOptionsRouteConfig;
  isOpen: boolean;
  sheetLayoutIntent: SheetLayoutIntent;
  sheetRef: RefObject<ModalBottomSheetHandle | null>;
  /** Does nothing while the sheet is closed: what a page was waiting for may come late. */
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
