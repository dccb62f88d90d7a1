import { Trans, useLingui } from "@lingui/react/macro";
import { useEffect, useRef } from "react";
import { ScrollView, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton, type IconButtonProps } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { accessibility } from "#/src/platform/accessibility";
import type { CallEntry } from "../engine/types";
import {
  CallEndedAccessoryHost,
  CallEndedIndependentAccessoryHost,
  CallEndedSnackbarAccessoryHost,
} from "./accessories/hosts";
import { useCallEndedContext } from "./call-ended-context";
import { CallEndedProvider } from "./call-ended-provider";
import { CallEndedBody } from "./transcript/call-ended-body";

function CallEndedHeader() {
  // The element that had the screen reader's focus disappeared with the call's screen.
  const title = useRef<View>(null);
  useEffect(() => accessibility.setFocus(title.current), []);
  return (
    <View className="w-full items-center gap-4">
      <View
        ref={title}
        accessible
        accessibilityRole="header"
        accessibilityLiveRegion="assertive"
        className="web:outline-none"
      >
        <Text variant="ppmoriTitle2High" className="text-neutral-strongest">
          <Trans>Call Ended</Trans>
        </Text>
      </View>
      <CallEndedIndependentAccessoryHost />
    </View>
  );
}

interface CallEndedActionProps extends Pick<IconButtonProps, "variant" | "size" | "disabled" | "onPress"> {
  icon: MavuIconName;
  iconClassName: string;
  label: string;
}

const CallEndedAction = ({ icon, iconClassName, label, ...button }: CallEndedActionProps) => (
  <View className="flex-1 items-center gap-1">
    <IconButton aria-label={label} {...button}>
      <Icon name={icon} allowFontScaling={false} className={iconClassName} />
    </IconButton>
    <Text
      aria-hidden
      numberOfLines={1}
      allowFontScaling={false}
      className={cn("text-center text-neutral-strongest", button.disabled && "opacity-40")}
      style={{ fontSize: 16, lineHeight: 20 }}
    >
      {label}
    </Text>
  </View>
);

function CallEndedFooter() {
  const { t } = useLingui();
  const { canShareTranscript, handleCallBackPress, handleDismissPress, handleSharePress } =
    useCallEndedContext();
  return (
    <View className="w-full flex-row items-end gap-3">
      <CallEndedAction
        icon="share"
        iconClassName="size-6 text-icon-brand-strong"
        label={t`Share`}
        variant="naked"
        disabled={!canShareTranscript}
        onPress={handleSharePress}
      />
      <CallEndedAction
        icon="x"
        iconClassName="size-10"
        label={t`Dismiss`}
        variant="neutral"
        size="lg"
        onPress={handleDismissPress}
      />
      <CallEndedAction
        icon="call-back"
        iconClassName="size-6 text-icon-success-strong"
        label={t`Call back`}
        variant="naked"
        onPress={handleCallBackPress}
      />
    </View>
  );
}

/** The screen after a call: how it ended, its transcript, and what the user can do next. */
export const CallEnded = ({ activeEntry }: { activeEntry: CallEntry }) => (
  <CallEndedProvider activeEntry={activeEntry}>
    {/* On a low screen with large texts the cards scroll, so that the transcript keeps some room. */}
    <ScrollView bounces={false} className="w-full" contentContainerClassName="gap-4" style={{ flexGrow: 0 }}>
      <CallEndedHeader />
      <CallEndedAccessoryHost />
    </ScrollView>
    <CallEndedBody />
    <CallEndedSnackbarAccessoryHost />
    <CallEndedFooter />
  </CallEndedProvider>
);
