/*
 * Assembles the collapsing-header screen from its parts. `Root` creates the shared layout,
 * `Content` feeds it the scroll offset and takes its top padding from it, and the header parts
 * read both to move and shrink. All but the sections therefore need a `Root` around them.
 */
import type { ComponentProps, ReactNode } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { useInsets } from "#/src/platform/window";
import { AnimatedDetailsLayoutContext, useAnimatedDetailsLayout, useCreateLayout } from "./context";
import { Avatar, Header, Subtitle, Title } from "./identity";
import { SectionTitle } from "./section-title";

type ViewProps = ComponentProps<typeof View>;

const BOTTOM_PADDING = 32;

/**
 * Each `Root` has its own layout, so two screens that are open at once don't move each other's
 * headers.
 */
const Root = ({ className, ...view }: ViewProps) => (
  <AnimatedDetailsLayoutContext value={useCreateLayout()}>
    <View className={cn("flex-1 bg-beige-weaker", className)} {...view} />
  </AnimatedDetailsLayoutContext>
);

function Content({
  children,
  className,
  style,
}: {
  children?: ReactNode;
  className?: string;
  style?: StyleProp<ViewStyle>;
}) {
  const { contentTopPadding, scrollHandler } = useAnimatedDetailsLayout();
  const { bottom } = useInsets();
  // The header lies over the scroll view, so the content has to start below it. The padding
  // follows the title and subtitle once they are measured.
  const padding = useAnimatedStyle(() => ({ paddingTop: contentTopPadding.get() }));
  return (
    <Animated.ScrollView
      className="flex-1"
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={scrollHandler}
    >
      <Animated.View
        className={cn("gap-4 px-5", className)}
        style={[{ paddingBottom: bottom + BOTTOM_PADDING }, padding, style]}
      >
        {children}
      </Animated.View>
    </Animated.ScrollView>
  );
}

const SectionRoot = ({ className, ...view }: ViewProps) => (
  <View className={cn("gap-2", className)} {...view} />
);

const Section = Object.assign(SectionRoot, {
  Title: SectionTitle,
  Content: (view: ViewProps) => <View {...view} />,
});

/** A screen about a person or company, whose picture and name shrink into the header while it is scrolled. */
export const AnimatedDetailsLayout = { Root, Header, Avatar, Title, Subtitle, Content, Section };
