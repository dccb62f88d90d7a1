import { createContext, type ReactNode, use } from "react";
import { View } from "react-native";
import type { AnchorFrame } from "./shell-layout";

/** Where the shell learns of the field's place; nothing on screens that don't anchor it. */
export const InputAnchorContext = createContext<((frame: AnchorFrame) => void) | null>(null);

/** Holds the screen's one text field, right among the body's children. */
export function InputAnchor({ children, testID }: { children?: ReactNode; testID?: string }) {
  const report = use(InputAnchorContext);
  return (
    <View
      testID={testID}
      onLayout={
        report
          ? ({ nativeEvent: { layout } }) =>
              report({ top: Math.round(layout.y), height: Math.round(layout.height) })
          : undefined
      }
    >
      {children}
    </View>
  );
}
