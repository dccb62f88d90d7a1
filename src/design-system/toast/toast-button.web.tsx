import { Pressable, type View } from "react-native";
import type { ToastButtonProps } from "./toast-button-props";

/** A press here is no tap on the toast, whose gestures begin with this event. */
function keepTouches(view: View | null) {
  (view as HTMLElement | null)?.addEventListener("pointerdown", (event) => event.stopPropagation());
}

export const ToastButton = ({ label, hint, className, ...props }: ToastButtonProps) => (
  <Pressable
    ref={keepTouches}
    role="button"
    aria-label={label}
    accessibilityHint={hint}
    hitSlop={12}
    className={className}
    {...props}
  />
);
