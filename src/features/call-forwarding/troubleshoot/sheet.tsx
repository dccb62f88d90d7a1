/*
 * Provides the building blocks of the troubleshooting sheet, gathered in one object for the
 * screens. Header and body turn their list or detail state into a progress between 0 and 1, from
 * which their animated styles work out offsets and scale. Each runs a progress of its own, so they
 * move in step only as long as both are switched together and share the same timing. The remaining
 * parts keep no state and report presses through the handlers they are given.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { type ReactNode, useEffect } from "react";
import { Platform, View } from "react-native";
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { InlineLink } from "#/src/design-system/inline-link";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useInsets } from "#/src/platform/window";

/**
 * Compared with Platform.Version, which is the API level on Android: 33 gives 450 milliseconds, 32
 * gives 200.
 */
const SMOOTH_API_LEVEL = 33;
/**
 * Brings the icon from 70 down to 40, as 70 * 4 / 7 = 40.
 */
const ICON_SMALL_SCALE = 4 / 7;
const ICON_LIFT = -17;
/**
 * Used for the header's text and for the body, so that the distance between them stays the same.
 * The body's bottom margin depends on it too.
 */
const HEADER_DETAIL_TRANSLATE_Y = -38;
/**
 * Added to the top inset: an inset of 47 puts the icon 127 below the top edge.
 */
const HEADER_TOP = 80;

/** Shorter on older phones, which don't draw the transition smoothly. */
const getTransitionDuration = (version: unknown) =>
  typeof version === "number" && version >= SMOOTH_API_LEVEL ? 450 : 200;

/** 0 for the list, 1 for the detail; moves between them. */
function useDetailProgress(isDetail: boolean): SharedValue<number> {
  // Starts at its target, so a part first shown as the detail doesn't animate in.
  const progress = useSharedValue(isDetail ? 1 : 0);
  // On mount the timing leads to the value already held. If the state flips midway, the new timing
  // sets out from the current value, so the movement turns round without a jump.
  useEffect(() => {
    progress.set(
      withTiming(isDetail ? 1 : 0, {
        duration: getTransitionDuration(Platform.Version),
        easing: Easing.out(Easing.cubic),
      }),
    );
  }, [isDetail, progress]);
  return progress;
}

/**
 * At a progress of 0.5 the content sits 19 higher. A transform doesn't change the layout, so
 * whatever is lifted keeps its old space.
 */
const useLift = (progress: SharedValue<number>) =>
  useAnimatedStyle(() => ({ transform: [{ translateY: progress.get() * HEADER_DETAIL_TRANSLATE_Y }] }));

interface RootProps {
  children: ReactNode;
  contentContainerClassName?: string;
  testID?: string;
}

const Root = ({ children, contentContainerClassName, testID }: RootProps) => (
  <View
    testID={testID}
    className={cn("flex-1 bg-miscellaneous-sheet-background-neutral px-6", contentContainerClassName)}
  >
    {children}
  </View>
);

interface HeaderProps {
  iconSize: "large" | "small";
  title: string;
  subtitle: string;
}

function Header({ iconSize, title, subtitle }: HeaderProps) {
  const { top } = useInsets();
  // The icon size stands for the state of the whole header: "small" also lifts the title and
  // subtitle.
  const progress = useDetailProgress(iconSize === "small");
  const lift = useLift(progress);
  // The shift comes before the scale in the list, so it isn't shrunk along with the icon. At a
  // progress of 0.5 the icon is 8.5 higher and scaled to 1 - 0.5 * 3 / 7, about 0.79.
  const iconStyle = useAnimatedStyle(() => ({
    transform: [
      { translateY: progress.get() * ICON_LIFT },
      { scale: 1 + progress.get() * (ICON_SMALL_SCALE - 1) },
    ],
  }));
  return (
    <View className="items-center px-6" style={{ paddingTop: top + HEADER_TOP }}>
      <Animated.View aria-hidden importantForAccessibility="no-hide-descendants" style={iconStyle}>
        <MavuIcon name="directions" size={70} allowFontScaling={false} className="text-secondary-strong" />
      </Animated.View>
      <Animated.View className="items-center gap-2 pt-4 pb-6" style={lift}>
        <Text
          variant="ppmoriTitle2High"
          accessibilityRole="header"
          maxFontSize={32}
          className="text-center text-neutral-strongest"
        >
          {title}
        </Text>
        <Text variant="body1Normal" maxFontSize={24} className="text-center text-neutral-strong">
          {subtitle}
        </Text>
      </Animated.View>
    </View>
  );
}

function Body({ state, children }: { state: "list" | "detail"; children: ReactNode }) {
  // The margin below switches at once, while the lift takes time. On the way to the detail the
  // body is therefore 38 taller before it moves, and no gap opens beneath it.
  const lift = useLift(useDetailProgress(state === "detail"));
  return (
    <Animated.View
      className="flex-1"
      // Moved up, it still reaches down to the screen's edge.
      style={[{ marginBottom: state === "detail" ? HEADER_DETAIL_TRANSLATE_Y : 0 }, lift]}
    >
      {children}
    </Animated.View>
  );
}

/**
 * The hint and the test ID are required, so a part built on these props can't be used without
 * them.
 */
interface ActionProps {
  onPress: () => void;
  accessibilityHint: string;
  testID: string;
}

const FooterTextAction = ({
  children,
  ...action
}: ActionProps & { accessibilityLabel: string; children: string }) => (
  <Pressable {...action} role="button" className="min-h-11 items-center justify-center active:opacity-60">
    <Text variant="body1High" maxFontSize={24} className="text-center text-brand-strong">
      {children}
    </Text>
  </Pressable>
);

/**
 * Shared by the options and the selected row, so that a plan has the same minimum height, rounding
 * and padding in both.
 */
const ROW = "min-h-[54px] flex-row items-center gap-2 rounded-[20px] px-4 py-3";

const SelectionOption = ({ label, ...action }: ActionProps & { label: string }) => (
  <Pressable
    {...action}
    role="button"
    accessibilityLabel={label}
    className={cn(ROW, "border border-border-neutral-weak active:bg-neutral-weak")}
  >
    <Text variant="body2Normal" className="flex-1 text-neutral-strongest">
      {label}
    </Text>
  </Pressable>
);

/**
 * The whole row leads back, not just the chevron. The label names only the plan, so the hint has
 * to tell what a press does.
 */
function SelectedPlanRow({ label, onBack }: { label: string; onBack: () => void }) {
  const { t } = useLingui();
  return (
    <Pressable
      role="button"
      accessibilityLabel={label}
      accessibilityHint={t`Returns to plan selection`}
      testID="call-forwarding-troubleshoot-selected-plan"
      onPress={onBack}
      className={cn(ROW, "border-2 border-border-secondary-strong bg-beige-weak active:opacity-80")}
    >
      <MavuIcon name="chevron-left" size={24} className="text-icon-neutral-stronger" />
      <Text variant="body2Normal" className="flex-1 text-neutral-strongest">
        {label}
      </Text>
    </Pressable>
  );
}

const HelpCard = ({ children }: { children: ReactNode }) => (
  <View className="gap-4 rounded-2xl bg-neutral-strong p-4">{children}</View>
);

const HelpCopy = ({ title, body }: { title: string; body: string }) => (
  <View className="gap-1">
    <Text variant="body1High" className="text-neutral-strongest">
      {title}
    </Text>
    <Text variant="body2Normal" className="text-neutral-strong">
      {body}
    </Text>
  </View>
);

/**
 * The link sits inside the text so that it wraps with the sentence. The explicit space is needed
 * because JSX drops white space that contains a line break.
 */
function InlineHelpLink({ onPress }: { onPress: () => void }) {
  const { t } = useLingui();
  return (
    <Text variant="footnoteNormal" className="text-neutral-strong">
      <Trans>Still need help?</Trans>{" "}
      <InlineLink
        variant="footnoteNormal"
        role="button"
        accessibilityLabel={t`contact us`}
        accessibilityHint={t`Opens a new support message`}
        testID="call-forwarding-troubleshoot-contact-support"
        onPress={onPress}
        className="text-neutral-strongest underline"
      >
        {t`contact us`}
      </InlineLink>
    </Text>
  );
}

/**
 * The number ignores the system's font size, because its circle has a fixed size that larger text
 * could outgrow.
 */
const StepAction = ({ step, children }: { step: number; children: ReactNode }) => (
  <View className="flex-row items-center gap-3">
    <View className="size-7 items-center justify-center rounded-full bg-neutral-weak">
      <Text variant="ppmoriSubheadingNormal" allowFontScaling={false} className="text-neutral-strongest">
        {step}
      </Text>
    </View>
    <View className="flex-1 items-start">{children}</View>
  </View>
);

/**
 * Button is the design system's own, passed on unchanged.
 */
export const TroubleshootSheet = {
  Root,
  Header,
  Body,
  FooterTextAction,
  SelectionOption,
  SelectedPlanRow,
  HelpCard,
  HelpCopy,
  InlineHelpLink,
  StepAction,
  Button,
};
