/*
 * Lies over the top of the steps and draws what the current step's meta asks for: progress, a way
 * back, a title and a way out. The outer component decides on visibility and mounts the content
 * only while the bar is visible. Back presses go through the shared back action, exits through the
 * flow's controller. The containers let touches through to the step below, so only the buttons
 * catch them.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { BackChevron } from "#/src/design-system/header";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { useInsets } from "#/src/platform/window";
import { ONBOARDING_FONT_CAPS, useOnboardingTopBarTitle } from "../kit";
import { useController, useMeta } from "../machine/flow";
import { useOnboardingBackAction } from "./back-navigation";
import { ProgressBar } from "./progress-bar";

/**
 * Seen only when the bar appears: on hiding, the content is unmounted in the same render that sets
 * the opacity to 0.
 */
const FADE_IN = { transitionProperty: "opacity", transitionDuration: 200 } as const;

/** Shows the progress, the back button and the step's title. Some steps hide it. */
export function OnboardingTopBar({ testID }: { testID?: string }) {
  const { top } = useInsets();
  // Any other value, or none, hides the bar.
  const isVisible = useMeta().chrome === "visible";
  return (
    <Animated.View
      aria-hidden={!isVisible}
      pointerEvents="box-none"
      className="absolute inset-x-0 top-0 z-10 px-6"
      style={{ paddingTop: top, opacity: isVisible ? 1 : 0, ...FADE_IN }}
      testID={testID}
    >
      {isVisible && <TopBarContent testID={testID} />}
    </Animated.View>
  );
}

function TopBarContent({ testID }: { testID?: string }) {
  const { progress, exitGesture } = useMeta();
  // The close button depends on whether the flow accepts `EXIT` in its current state, not on a
  // list of steps kept here.
  const controller = useController();
  // The back button needs both a step that allows the gesture and somewhere to go. Its slot keeps
  // its width when empty, as does the one for the close button, so the title stays in the middle.
  const { hasWayBack, goBack } = useOnboardingBackAction();
  // "back" becomes `onboarding.top-bar.back`. Without a `testID` the parts get none either,
  // instead of a name starting with "undefined".
  const partID = (name: string) => testID && `${testID}.${name}`;
  return (
    <>
      {progress && <ProgressBar {...progress} testID={partID("progress")} />}
      <View pointerEvents="box-none" className="mt-5 h-11 flex-row items-center" testID={partID("actions")}>
        <View pointerEvents="box-none" className="-ml-2.5 w-11 items-center">
          {exitGesture === "swipe" && hasWayBack && <BackButton onPress={goBack} testID={partID("back")} />}
        </View>
        <TopBarTitle />
        <View pointerEvents="box-none" className="-mr-2.5 w-11 items-center">
          {controller.can({ type: "EXIT" }) && (
            <ExitButton onPress={controller.onExit} testID={partID("exit")} />
          )}
        </View>
      </View>
    </>
  );
}

interface ActionProps {
  onPress: () => void;
  testID?: string;
}

function BackButton(props: ActionProps) {
  const { t } = useLingui();
  return <BackChevron accessibilityHint={t`Returns to the previous step`} hitSlop={16} {...props} />;
}

function ExitButton(props: ActionProps) {
  const { t } = useLingui();
  return (
    <IconButton
      variant="grey"
      aria-label={t`Close`}
      accessibilityHint={t`Exits this flow`}
      hitSlop={12}
      {...props}
    >
      <MavuIcon name="x" size={24} className="text-icon-neutral-strong" />
    </IconButton>
  );
}

function TopBarTitle() {
  // A string gets the bar's own text style and is cut to one line; any other node is shown as it
  // is. Without a title the view still fills the middle and holds the close button at the right,
  // but it isn't announced as a heading.
  const title = useOnboardingTopBarTitle();
  return (
    <View role={title ? "heading" : undefined} className="pointer-events-none flex-1">
      {typeof title === "string" ? (
        <Text
          variant="footnoteHigh"
          numberOfLines={1}
          maxFontSize={ONBOARDING_FONT_CAPS.topBarTitle}
          className="px-2 text-center text-secondary-strongest"
        >
          {title}
        </Text>
      ) : (
        title
      )}
    </View>
  );
}
