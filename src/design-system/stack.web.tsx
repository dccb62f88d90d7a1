import { Stack as BrowserStack } from "expo-router";
import type { ComponentProps } from "react";
import Animated, { FadeIn, SlideInDown } from "react-native-reanimated";
import { FormSheet, type ScreenLayoutProps, type ScreenOptions } from "./form-sheet";
import { useReturnFocus } from "./return-focus";

/** A browser's stack shows every screen as a page. */
export { drawnSheet as formSheet } from "./form-sheet";

const ENTRANCES: Partial<
  Record<NonNullable<ScreenOptions["animation"]>, typeof FadeIn | typeof SlideInDown>
> = {
  fade: FadeIn,
  slide_from_bottom: SlideInDown,
};

function ScreenLayout(props: ScreenLayoutProps) {
  const { children, options } = props;
  useReturnFocus();
  if (options.sheet) return <FormSheet {...props} />;
  const entrance = options.animation && ENTRANCES[options.animation];
  if (!entrance) return children;
  return (
    <Animated.View entering={entrance.duration(options.animationDuration ?? 250)} style={{ flex: 1 }}>
      {children}
    </Animated.View>
  );
}

/** Keeps header buttons off the edges, as phones do by themselves. Only a browser's stack has these options. */
const HEADER_EDGES = {
  headerLeftContainerStyle: { paddingStart: 16 },
  headerRightContainerStyle: { paddingEnd: 16 },
};

type StackProps = Omit<ComponentProps<typeof BrowserStack>, "screenOptions"> & {
  screenOptions?: ScreenOptions;
};

export const Stack = Object.assign(
  ({ screenOptions, ...props }: StackProps) => (
    <BrowserStack
      screenLayout={(layout) => <ScreenLayout {...layout} />}
      screenOptions={{ ...HEADER_EDGES, ...screenOptions }}
      {...props}
    />
  ),
  { Screen: BrowserStack.Screen, Protected: BrowserStack.Protected },
);
