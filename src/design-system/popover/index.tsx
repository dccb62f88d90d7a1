import { type ReactNode, use, useEffect, useEffectEvent, useId, useRef } from "react";
import { View } from "react-native";
import type { PopoverGeometry } from "./placement";
import { FloatingPopoverContext } from "./provider";

export { FloatingPopoverProvider } from "./provider";

interface FloatingPopoverProps extends Partial<PopoverGeometry> {
  /** Draws the trigger. */
  children: (popover: { open: () => void; dismiss: () => void; isPresented: boolean }) => ReactNode;
  content: (popover: { dismiss: () => void }) => ReactNode;
  pointerClassName?: string;
  triggerClassName?: string;
  onOpenChange?: (isOpen: boolean) => void;
}

/** A bubble that opens under its trigger and closes with a tap anywhere else. */
export function FloatingPopover({
  children,
  content,
  margin = 16,
  maxContentWidth = 296,
  pointerSize = 20,
  pointerTipToContentTop = 12,
  pointerClassName = "bg-transparent-fills-full",
  triggerClassName,
  onOpenChange,
}: FloatingPopoverProps) {
  const host = use(FloatingPopoverContext);
  if (!host) throw new Error("FloatingPopover must be rendered inside FloatingPopoverProvider");
  const id = useId();
  const anchorRef = useRef<View>(null);

  const dismiss = () => host.dismissPopover(id);
  const open = () =>
    host.showPopover({
      id,
      anchorRef,
      content,
      margin,
      maxContentWidth,
      pointerSize,
      pointerTipToContentTop,
      pointerClassName,
      onOpen: () => onOpenChange?.(true),
      onDismiss: () => onOpenChange?.(false),
    });

  const dismissOnUnmount = useEffectEvent(dismiss);
  useEffect(() => () => dismissOnUnmount(), []);

  return (
    <View ref={anchorRef} collapsable={false} className={triggerClassName}>
      {children({ open, dismiss, isPresented: host.activePopoverId === id })}
    </View>
  );
}
