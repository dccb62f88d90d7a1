/*
 * Shows an error message with an icon and, if an action is given, a pressable text under the
 * message. The action changes more than the look: it decides which element is announced as the
 * alert and how the icon lines up. OnboardingFieldFeedback renders this as its error row and adds
 * the shaking and vibration.
 */
import { type AccessibilityProps, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useFontScale } from "#/src/platform/window";
import { getOnboardingInlineErrorLineHeight, ONBOARDING_FONT_CAPS } from "./typography";

export interface OnboardingFieldErrorAction {
  label: string;
  onPress: () => void;
  accessibilityHint?: string;
  testID?: string;
}

export type OnboardingFieldErrorLayout = "default" | "centered" | "centeredFixedColumn";

interface OnboardingFieldErrorProps {
  /**
   * Null, undefined and an empty text all render nothing.
   */
  error: string | null | undefined;
  layout?: OnboardingFieldErrorLayout;
  action?: OnboardingFieldErrorAction;
  className?: string;
  testID?: string;
}

/**
 * `flex-1` gives the text all the room beside the icon. `shrink` keeps it as narrow as its
 * content, so that the row can center icon and text as one. The fixed column makes long messages
 * wrap at the same width.
 */
const COLUMNS: Record<OnboardingFieldErrorLayout, string> = {
  default: "flex-1",
  centered: "shrink",
  centeredFixedColumn: "w-[228px] shrink",
};

/** Makes screen readers say the error at once, and interrupt what they are saying. */
const ALERT: AccessibilityProps = { accessibilityRole: "alert", accessibilityLiveRegion: "assertive" };

/**
 * Without an action, the whole row is one accessible element and the alert. With one, the row must
 * not be accessible, as that would hide the button inside from screen readers, so the message
 * alone becomes the alert.
 */
export function OnboardingFieldError({
  error,
  layout = "default",
  action,
  className,
  testID,
}: OnboardingFieldErrorProps) {
  // Called before the early return, so that the hook runs in each render, also while there is no
  // error.
  const fontScale = useFontScale();
  if (!error) return null;
  const text = {
    variant: "footnoteHigh",
    maxFontSize: ONBOARDING_FONT_CAPS.inlineError,
    style: {
      lineHeight: getOnboardingInlineErrorLineHeight(fontScale),
      includeFontPadding: fontScale > 1 ? false : undefined,
    },
  } as const;

  return (
    <View
      testID={testID}
      accessible={!action}
      {...(action ? undefined : ALERT)}
      className={cn(
        "flex-row gap-1",
        action ? "items-start" : "items-center",
        layout !== "default" && "justify-center",
        className,
      )}
    >
      <MavuIcon
        name="error-circle"
        size={16}
        className={cn("text-icon-danger-stronger", action && "mt-px")}
        testID={testID && `${testID}.icon`}
      />
      <View testID={testID && `${testID}.message`} className={cn("min-w-0 gap-1", COLUMNS[layout])}>
        <Text
          {...text}
          {...(action ? ALERT : undefined)}
          className={cn("text-danger-stronger", layout === "centeredFixedColumn" && "text-left")}
        >
          {error}
        </Text>
        {action ? (
          <Pressable
            role="button"
            accessibilityLabel={action.label}
            accessibilityHint={action.accessibilityHint}
            hitSlop={12}
            onPress={action.onPress}
            className="self-start active:opacity-70"
            testID={action.testID}
          >
            <Text {...text} className="text-brand-strong">
              {action.label}
            </Text>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}
