import { useNavigation } from "expo-router";
import { type ReactNode, useRef } from "react";
import { ScrollView } from "react-native";
import { useBottomSheetBottomPadding } from "#/src/design-system/bottom-sheet-content";
import { useWindowSize } from "#/src/platform/window";
import { useChangeConsentSheetTopPadding } from "../sheet-header";

/** The sheet of a step. It takes a fixed share of the screen, or more if large texts or a low screen need it. */
export function QuestionSheet({ children }: { children?: ReactNode }) {
  const navigation = useNavigation();
  const { height: windowHeight } = useWindowSize();
  const paddingTop = useChangeConsentSheetTopPadding();
  const paddingBottom = useBottomSheetBottomPadding();
  const heights = useRef({ content: 0, sheet: 0 });

  const measure = (measured: Partial<typeof heights.current>) => {
    Object.assign(heights.current, measured);
    const { content, sheet } = heights.current;
    if (sheet > 0 && content > sheet + 1) {
      navigation.setOptions({ sheetAllowedDetents: [Math.min(1, content / windowHeight)] });
    }
  };

  return (
    <ScrollView
      alwaysBounceVertical={false}
      contentContainerClassName="gap-4 px-6"
      contentContainerStyle={{ paddingTop, paddingBottom }}
      onLayout={({ nativeEvent }) => measure({ sheet: nativeEvent.layout.height })}
      onContentSizeChange={(_width, content) => measure({ content })}
    >
      {children}
    </ScrollView>
  );
}
