import { createContext, type ReactNode, use } from "react";
import { View } from "react-native";
import type { AnchorFrame } from "./shell-layout";

/** Reports the field's place to the shell. Null on screens where the field isn't anchored. */
export const InputAnchorContext = createContext<((frame: AnchorFrame) => void) | null>(null);

/** Wraps the screen's text field. It has to be a direct child of the body, as its place is measured there. */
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
