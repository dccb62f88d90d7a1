import { type ReactNode, useEffect, useRef, useState } from "react";
import { GestureDetector } from "react-native-gesture-handler";
import Animated from "react-native-reanimated";
import { useReducedMotion } from "#/src/platform/window";
import { useTheme } from "../theme";
import { ToastContext, useToasterContext } from "./context";
import { Countdown } from "./countdown";
import { dismissToast, type ToastData } from "./store";
import { useToastSwipe } from "./swipe";
import { createToastMotion } from "./toast-motion";
import type { ToastTypeConfig } from "./type-config";

const STILL = { entering: undefined, exiting: undefined, layout: undefined };

interface ToastShellProps {
  toast: ToastData;
  config: ToastTypeConfig | undefined;
  children: ReactNode;
}

/** What every toast has, whatever it shows: its time, its gestures, its motion and its announcement. */
export function ToastShell({ toast, config = {}, children }: ToastShellProps) {
  const { position, defaultDuration, isPaused } = useToasterContext();
  const duration = toast.duration ?? (toast.type === "loading" ? Number.POSITIVE_INFINITY : defaultDuration);
  const isBottom = position === "bottom-center";

  const [countdown] = useState(() => new Countdown(duration));
  const lastType = useRef(toast.type);
  const isDismissed = useRef(false);
  const isTouched = useRef(false);

  const dismiss = () => {
    if (isDismissed.current) return;
    isDismissed.current = true;
    countdown.stop();
    dismissToast(toast.id);
  };

  const startCountdown = () => {
    if (isDismissed.current || isTouched.current) return;
    countdown.start(() => {
      toast.onAutoClose?.(toast);
      dismiss();
    });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new record starts the time over, a new closure must not
  useEffect(() => {
    if (toast.type !== lastType.current) {
      lastType.current = toast.type;
      isDismissed.current = false;
      countdown.remaining = duration;
      startCountdown();
    } else if (isPaused) {
      countdown.hold();
    } else if (duration === Number.POSITIVE_INFINITY) {
      countdown.stop();
    } else {
      startCountdown();
    }
  }, [isPaused, duration, toast]);

  useEffect(() => () => countdown.stop(), [countdown]);

  const handleDismiss = () => {
    if (isDismissed.current) return;
    toast.onDismiss?.(toast);
    dismiss();
  };

  const handleGestureBegin = () => {
    isTouched.current = true;
    countdown.hold();
  };

  const handleGestureEnd = () => {
    isTouched.current = false;
    if (duration === Number.POSITIVE_INFINITY) return;
    if (countdown.remaining <= 0) handleDismiss();
    else startCountdown();
  };

  const { gesture, style } = useToastSwipe({
    isBottom,
    dismissible: toast.dismissible !== false,
    handleGestureBegin,
    handleGestureEnd,
    handleDismiss,
  });
  const { motion } = useTheme().tokens;
  const { entering, exiting, layout } = useReducedMotion() ? STILL : createToastMotion(motion, isBottom);

  const { icon: Icon, closeIcon: CloseIcon, classes = {}, iconClass } = config;
  const icon = toast.icon ?? (Icon && <Icon className={iconClass} />);
  const closeIcon = CloseIcon && <CloseIcon className={classes.closeIcon} />;

  return (
    <GestureDetector gesture={gesture}>
      <Animated.View className="w-full" style={style} layout={layout}>
        <Animated.View
          entering={entering}
          exiting={exiting}
          role="alert"
          aria-live={toast.type === "error" ? "assertive" : "polite"}
        >
          <ToastContext value={{ toast, icon, closeIcon, classes, dismiss }}>{children}</ToastContext>
        </Animated.View>
      </Animated.View>
    </GestureDetector>
  );
}
