import { useEffect, useState } from "react";
import { View } from "react-native";
import { type AppState, appState } from "#/src/platform/app-state";
import { onKeyboardDidHide, onKeyboardDidShow } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { useTheme } from "../theme";
import { ToasterContext, type ToastPosition } from "./context";
import { getToastBottomPadding, setMaxToasts, subscribe, type ToastData } from "./store";
import { ToastContent } from "./toast-content";
import { ToastShell } from "./toast-shell";
import { resolveTypeConfig, type ToastTypeConfigs } from "./type-config";

interface ToasterProps {
  position?: ToastPosition;
  /** In milliseconds, for toasts that bring no time of their own. */
  duration?: number;
  visibleToasts?: number;
  gap?: number;
  /** The distance from the edge of the screen, on top of the inset. */
  offset?: number;
  bottomInset?: number;
  closeButton?: boolean;
  /** Shows only toasts that close by themselves. */
  passingOnly?: boolean;
  typeConfigs?: ToastTypeConfigs;
}

function useToasts(maximum: number): readonly ToastData[] {
  const [toasts, setToasts] = useState<readonly ToastData[]>([]);
  useEffect(() => {
    setMaxToasts(maximum);
    return subscribe((change) => setToasts(change.toasts));
  }, [maximum]);
  return toasts;
}

function useIsAppAway(): boolean {
  const [isAway, setIsAway] = useState(false);
  useEffect(() => {
    let last: AppState = appState.current();
    const subscription = appState.onChange((next) => {
      if (next === "active") setIsAway(false);
      else if (last === "active") setIsAway(true);
      last = next;
    });
    return () => subscription.remove();
  }, []);
  return isAway;
}

function useKeyboardHeight(follows: boolean): number {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!follows) return;
    const subscriptions = [
      onKeyboardDidShow((event) => setHeight(event.height)),
      onKeyboardDidHide(() => setHeight(0)),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [follows]);
  return height;
}

/** The layer over every screen that shows the toasts. */
export function Toaster({
  position = "bottom-center",
  duration = 4000,
  visibleToasts = 3,
  gap = 8,
  offset = 16,
  bottomInset,
  closeButton = false,
  passingOnly = false,
  typeConfigs = {},
}: ToasterProps) {
  const listed = useToasts(visibleToasts);
  const toasts = passingOnly ? listed.filter((toast) => toast.duration !== Number.POSITIVE_INFINITY) : listed;
  const isPaused = useIsAppAway();
  const insets = useInsets();
  const { tokens } = useTheme();
  const isBottom = position === "bottom-center";
  const keyboardHeight = useKeyboardHeight(isBottom);
  const paddingBottom = getToastBottomPadding({
    bottomInset: bottomInset ?? insets.bottom,
    isBottom,
    keyboardHeight,
    offset,
  });

  return (
    <ToasterContext value={{ position, defaultDuration: duration, isPaused, closeButton }}>
      <View
        className="absolute inset-x-0"
        style={[
          { gap, zIndex: tokens.zIndex.toast },
          isBottom
            ? { top: 0, bottom: 0, justifyContent: "flex-end", paddingBottom }
            : { top: insets.top + offset },
        ]}
        pointerEvents={toasts.length > 0 ? "box-none" : "none"}
      >
        {toasts.map((toast) => (
          <ToastShell key={toast.id} toast={toast} config={resolveTypeConfig(typeConfigs, toast.type)}>
            {toast.customRender ? toast.customRender(toast.id) : <ToastContent />}
          </ToastShell>
        ))}
      </View>
    </ToasterContext>
  );
}
