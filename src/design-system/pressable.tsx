import { createContext, type RefAttributes, use } from "react";
import {
  type GestureResponderEvent,
  Pressable as PlatformPressable,
  type PressableProps,
  type View,
} from "react-native";
import { TouchMargin } from "./touch-margin";

/** Asked before each press: returns the function to run, or undefined to ignore the press. */
type PressInterceptor = (testID: string | undefined, action: () => void) => (() => void) | undefined;

export const PressInterceptorContext = createContext<PressInterceptor | undefined>(undefined);

export function Pressable({ onPress, children, ...props }: PressableProps & RefAttributes<View>) {
  const intercept = use(PressInterceptorContext);
  const press = (event: GestureResponderEvent) => {
    const action = () => onPress?.(event);
    if (intercept) intercept(props.testID, action)?.();
    else action();
  };
  return (
    <PlatformPressable {...props} onPress={intercept || onPress ? press : undefined}>
      {typeof children === "function" ? (
        children
      ) : (
        <>
          <TouchMargin size={props.hitSlop} />
          {children}
        </>
      )}
    </PlatformPressable>
  );
}
