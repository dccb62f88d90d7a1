import { type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { useTheme } from "#/src/design-system/theme";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";

const GRADIENT_STYLE = { height: 72 };
/** For a view that scrolls where its content doesn't fit. */
export const HUGS_CONTENT = { flexGrow: 0, flexShrink: 1 };

/** Made by `StyleSheet.create`, since as classes they don't work for one such view inside another. */
export const { LETS_TOUCHES_THROUGH, IS_TOUCHED_THROUGH } = StyleSheet.create({
  /** Touches pass through the view, but not through its children. */
  LETS_TOUCHES_THROUGH: { pointerEvents: "box-none" },
  IS_TOUCHED_THROUGH: { pointerEvents: "none" },
});

/**
 * A text with buttons at the lower edge, over a list that fades out beneath it and can still be touched and swiped. If
 * there is too little room for it, it scrolls.
 */
export function FooterState({
  bottomPadding,
  name,
  children,
}: {
  bottomPadding: number;
  /** The start of all test ids. */
  name: string;
  children: ReactNode;
}) {
  const { weakest } = useTheme().tokens.colors.background.beige;
  const [room, setRoom] = useState(Number.POSITIVE_INFINITY);
  const [height, setHeight] = useState(0);
  const fits = GRADIENT_STYLE.height + height <= room;
  return (
    <View
      testID={`${name}-empty-state`}
      className="flex-1 justify-end"
      style={LETS_TOUCHES_THROUGH}
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
    >
      {fits ? (
        <LinearGradient
          testID={`${name}-footer-gradient`}
          colors={[`${weakest}00`, weakest]}
          locations={[0, 1]}
          pointerEvents="none"
          style={GRADIENT_STYLE}
        />
      ) : null}
      <ScreenFooter style={[HUGS_CONTENT, LETS_TOUCHES_THROUGH]}>
        <ScrollView
          style={[HUGS_CONTENT, fits && LETS_TOUCHES_THROUGH]}
          contentContainerStyle={LETS_TOUCHES_THROUGH}
          onContentSizeChange={(_width, contentHeight) => setHeight(contentHeight)}
        >
          <View
            testID={`${name}-footer`}
            className="items-center gap-6 bg-beige-weakest px-6 pt-2"
            style={[LETS_TOUCHES_THROUGH, { paddingBottom: bottomPadding }]}
          >
            {children}
          </View>
        </ScrollView>
      </ScreenFooter>
    </View>
  );
}
