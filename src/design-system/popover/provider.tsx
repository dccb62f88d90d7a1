import {
  createContext,
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from "react";
import { type LayoutRectangle, View } from "react-native";
import { CoveredScreens } from "#/src/platform/cover";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { useWindowSize } from "#/src/platform/window";
import { measureInWindow } from "../measure-in-window";
import { useTheme } from "../theme";
import { FloatingPopoverOverlay } from "./overlay";
import type { PopoverGeometry } from "./placement";

interface PopoverLook extends PopoverGeometry {
  id: string;
  content: (popover: { dismiss: () => void }) => ReactNode;
  pointerClassName: string;
  /** Called once, when this popover is no longer shown. */
  onDismiss: () => void;
}

export interface ActivePopover extends PopoverLook {
  anchor: LayoutRectangle;
}

interface PopoverRequest extends PopoverLook {
  anchorRef: RefObject<View | null>;
  onOpen: () => void;
}

interface PopoverHost {
  activePopoverId: string | null;
  /** Without an id, closes whichever popover is shown. */
  dismissPopover: (id?: string) => void;
  showPopover: (request: PopoverRequest) => void;
}

export const FloatingPopoverContext = createContext<PopoverHost | undefined>(undefined);

function usePopoverHost(root: RefObject<View | null>) {
  const [active, setActive] = useState<ActivePopover>();
  // Also read and changed between two renders, when a popover closes and another opens.
  const shown = useRef<ActivePopover>(undefined);
  const pending = useRef<PopoverRequest>(undefined);

  const show = (popover: ActivePopover | undefined) => {
    shown.current = popover;
    setActive(popover);
  };

  const dismissPopover = (id?: string) => {
    if (id === undefined || pending.current?.id === id) pending.current = undefined;
    const closing = shown.current;
    if (!closing || (id !== undefined && closing.id !== id)) return;
    show(undefined);
    closing.onDismiss();
  };

  const showPopover = async (request: PopoverRequest) => {
    pending.current = request;
    const host = root.current;
    const trigger = request.anchorRef.current;
    const isCurrent = () =>
      pending.current === request && root.current === host && request.anchorRef.current === trigger;
    if (!host || !trigger) {
      pending.current = undefined;
      return;
    }
    const origin = await measureInWindow(host);
    if (!isCurrent()) return;
    const place = await measureInWindow(trigger);
    if (!isCurrent()) return;
    pending.current = undefined;

    const before = shown.current;
    const { anchorRef: _, onOpen, ...look } = request;
    show({ ...look, anchor: { ...place, x: place.x - origin.x, y: place.y - origin.y } });
    if (before && before.id !== request.id) before.onDismiss();
    onOpen();
  };

  return { active, dismissPopover, showPopover };
}

interface FloatingPopoverProviderProps {
  children?: ReactNode;
  /** Stays above an open popover. */
  abovePopoverChildren?: ReactNode;
}

export function FloatingPopoverProvider({ children, abovePopoverChildren }: FloatingPopoverProviderProps) {
  const root = useRef<View>(null);
  const [rootWidth, setRootWidth] = useState(0);
  const windowWidth = useWindowSize().width;
  const layer = useTheme().tokens.zIndex.popover + 1;
  const { active, dismissPopover, showPopover } = usePopoverHost(root);
  const activePopoverId = active?.id ?? null;

  const dismissShown = useEffectEvent(() => dismissPopover());
  useEffect(() => {
    if (activePopoverId === null) return;
    const subscription = onHardwareBack(() => {
      dismissShown();
      return true;
    });
    return () => subscription.remove();
  }, [activePopoverId]);

  return (
    <FloatingPopoverContext value={{ activePopoverId, dismissPopover, showPopover }}>
      <View
        ref={root}
        collapsable={false}
        className="flex-1"
        onLayout={({ nativeEvent }) => {
          if (nativeEvent.layout.width > 0) setRootWidth(nativeEvent.layout.width);
        }}
      >
        <CoveredScreens>{children}</CoveredScreens>
        {active && (
          <FloatingPopoverOverlay
            key={active.id}
            popover={active}
            hostWidth={rootWidth || windowWidth}
            onDismiss={() => dismissPopover(active.id)}
          />
        )}
        {abovePopoverChildren && (
          <View
            className="absolute inset-0"
            style={{ zIndex: layer, elevation: layer }}
            pointerEvents="box-none"
          >
            {abovePopoverChildren}
          </View>
        )}
      </View>
    </FloatingPopoverContext>
  );
}
