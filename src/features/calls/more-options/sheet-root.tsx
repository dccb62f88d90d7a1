import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import type { ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import { requestPartialExpand } from "./request-partial-expand";
import type { CallMoreOptionsRouteConfig, CallMoreOptionsRouteName, CallMoreOptionsRouter } from "./routes";
import {
  CallMoreOptionsSheetContext,
  type CallMoreOptionsSheetControls,
  type SheetLayoutIntent,
} from "./sheet-context";

interface CallMoreOptionsSheetRootProps {
  router: CallMoreOptionsRouter;
  isOpen: boolean;
  /** Called with false to close the sheet. Only the owner of `isOpen` opens it. */
  onOpenChange: (open: boolean) => void;
  onDismissStart?: () => void;
  children: ReactNode;
}

function getRouteConfig(
  { routes, initialRoute }: CallMoreOptionsRouter,
  route: CallMoreOptionsRouteName,
): CallMoreOptionsRouteConfig {
  const config = routes[route] ?? routes[initialRoute];
  if (!config) throw new Error("CallMoreOptionsSheetRoot router must define its initialRoute");
  return config;
}

/** Knows which page of the options is shown and how high the sheet stands. */
export function CallMoreOptionsSheetRoot({
  router,
  isOpen,
  onOpenChange,
  onDismissStart,
  children,
}: CallMoreOptionsSheetRootProps) {
  const [route, setRoute] = useState(router.initialRoute);
  const [sheetLayoutIntent, setSheetLayoutIntent] = useState<SheetLayoutIntent>("partial");
  const sheetRef = useRef<ModalBottomSheetHandle>(null);
  const activeRouteConfig = getRouteConfig(router, route);
  // The options always open at their first page.
  if (!isOpen && route !== router.initialRoute) setRoute(router.initialRoute);

  // A ref, as it has to be false as soon as the sheet is told to close, before the next render.
  const isOpenNow = useRef(isOpen);
  useEffect(() => {
    isOpenNow.current = isOpen;
  }, [isOpen]);

  const changeOpen = (open: boolean) => {
    isOpenNow.current = open;
    if (!open) {
      setSheetLayoutIntent("partial");
      onDismissStart?.();
    }
    onOpenChange(open);
  };

  const expand = () => {
    setSheetLayoutIntent("expanded");
    void sheetRef.current?.expand();
  };
  const partialExpand = () => {
    setSheetLayoutIntent("partial");
    void requestPartialExpand(sheetRef.current);
  };

  const { prefersExpanded = false } = activeRouteConfig;
  const applyPreference = useEffectEvent(() => (prefersExpanded ? expand() : partialExpand()));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page starts at its own height, however the last one was dragged
  useEffect(() => {
    if (isOpen) applyPreference();
  }, [isOpen, route, prefersExpanded]);

  const sheet: CallMoreOptionsSheetControls = {
    route,
    activeRouteConfig,
    isOpen,
    sheetLayoutIntent,
    sheetRef,
    navigate(next) {
      if (isOpenNow.current) setRoute(next);
    },
    dismiss: () => changeOpen(false),
    expand,
    partialExpand,
    onOpenChange: changeOpen,
    setSheetLayoutIntent,
  };

  return <CallMoreOptionsSheetContext value={sheet}>{children}</CallMoreOptionsSheetContext>;
}
