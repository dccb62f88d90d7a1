import { Stack as BrowserStack, type NativeStackNavigationOptions } from "expo-router";
import { type ComponentProps, type ReactElement, useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { FadeIn, SlideInDown } from "react-native-reanimated";
import { useCover } from "#/src/platform/cover";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { ModalBottomSheet } from "./modal-bottom-sheet";
import type { OverlayWindowProps } from "./overlay-window";
import { slideAway } from "./slide-away";

/** A browser's stack shows every screen as a page; this option makes one a sheet. */
type Options = NativeStackNavigationOptions & { sheet?: NativeStackNavigationOptions };

const TRANSPARENT = { backgroundColor: "transparent" };

export const formSheet = (options: NativeStackNavigationOptions): Options => ({
  presentation: "transparentModal",
  headerShown: false,
  title: options.title,
  contentStyle: TRANSPARENT,
  sheet: options,
});

interface ScreenLayoutProps {
  children: ReactElement;
  options: Options;
  navigation: { goBack(): void };
}

/** Stands in the screen itself, so that calls, toasts and alerts come above it; it ends where the keyboard begins. */
function SheetWindow({ children }: OverlayWindowProps) {
  const bottom = useKeyboardHeight();
  const element = useCover();
  useLayoutEffect(() => {
    const window = element.current as unknown as HTMLElement;
    return () => slideAway(window);
  }, [element]);
  return (
    <View ref={element} style={[StyleSheet.absoluteFill, { bottom }]}>
      {children}
    </View>
  );
}

const Grabber = (
  <View className="pointer-events-none absolute top-2 z-10 h-1 w-8 self-center rounded-full bg-border-neutral-stronger" />
);

function FormSheet({ children, options, navigation }: ScreenLayoutProps) {
  const { height } = useWindowSize();
  const room = height - useKeyboardHeight() - useInsets().top;
  const {
    contentStyle,
    gestureEnabled = true,
    sheetAllowedDetents: detents = "fitToContents",
    sheetCornerRadius,
    sheetGrabberVisible = false,
  } = { ...options.sheet, ...options, contentStyle: options.sheet?.contentStyle };
  return (
    <ModalBottomSheet
      window={SheetWindow}
      containerColor={StyleSheet.flatten(contentStyle)?.backgroundColor as string | undefined}
      contentHeight={detents === "fitToContents" ? undefined : Math.min(Math.max(...detents) * height, room)}
      dismissOnOutsidePress={gestureEnabled}
      dragHandle={sheetGrabberVisible ? Grabber : false}
      gesturesEnabled={gestureEnabled}
      skipPartiallyExpanded
      topCornerRadius={sheetCornerRadius}
      onDismissRequest={navigation.goBack}
    >
      {children}
    </ModalBottomSheet>
  );
}

const ENTRANCES: Partial<Record<NonNullable<Options["animation"]>, typeof FadeIn | typeof SlideInDown>> = {
  fade: FadeIn,
  slide_from_bottom: SlideInDown,
};

function ScreenLayout(props: ScreenLayoutProps) {
  const { children, options } = props;
  if (options.sheet) return <FormSheet {...props} />;
  const entrance = options.animation && ENTRANCES[options.animation];
  if (!entrance) return children;
  return (
    <Animated.View entering={entrance.duration(options.animationDuration ?? 250)} style={{ flex: 1 }}>
      {children}
    </Animated.View>
  );
}

export const Stack = Object.assign(
  (props: ComponentProps<typeof BrowserStack>) => (
    <BrowserStack screenLayout={(layout) => <ScreenLayout {...layout} />} {...props} />
  ),
  { Screen: BrowserStack.Screen, Protected: BrowserStack.Protected },
);
