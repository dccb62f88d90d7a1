import { Trans, useLingui } from "@lingui/react/macro";
import { useEffect, useRef } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { isPressInDoubt, READ_MS, StrayPresses } from "#/src/design-system/stray-presses";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { TouchMargin } from "#/src/design-system/touch-margin";
import { windowName } from "#/src/design-system/window-name";
import { accessibility } from "#/src/platform/accessibility";
import type { IncomingCall } from "#/src/platform/rtc/ringer";
import { useFontScale, useInsets, useWindowSize } from "#/src/platform/window";
import { RingingAvatar } from "./ringing-avatar";
import { useAnswer } from "./use-answer";
import { useCaller } from "./use-caller";
import { useConsequence } from "./use-consequence";

/** Texts grow with the phone's font size up to these limits, so that the buttons keep their place. */
const MAX_FONT_SIZES = { name: 44, fact: 28, label: 24 };
/** The button can also be pressed on its label below. */
const LABEL_BELOW = { bottom: 44, left: 24, right: 24 };
/** Lowest heights of the screen, divided by the font scale, at which there is room for the avatar. */
const ROOM_FOR_AVATAR = 400;
const ROOM_FOR_LARGE_AVATAR = 680;

interface AnswerButtonProps {
  label: string;
  icon: MavuIconName;
  variant: "green" | "red";
  loading?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

function AnswerButton({ label, icon, ...props }: AnswerButtonProps) {
  return (
    <View className="w-32 flex-col-reverse items-center gap-2">
      <Text
        variant="body1High"
        maxFontSize={MAX_FONT_SIZES.label}
        aria-hidden
        className="text-neutral-stronger"
      >
        {label}
      </Text>
      <IconButton size="lg" className="size-20" accessibilityLabel={label} hitSlop={LABEL_BELOW} {...props}>
        <TouchMargin size={LABEL_BELOW} />
        <Icon name={icon} className="size-9 text-white" />
      </IconButton>
    </View>
  );
}

export function IncomingCallScreen({ call }: { call: IncomingCall }) {
  const { t } = useLingui();
  const insets = useInsets();
  const { height } = useWindowSize();
  const room = height / useFontScale();
  const { background } = useTheme().tokens.colors;
  const consequence = useConsequence();
  const { name, number, place, entity } = useCaller(call);
  const { answer, isAnswering, hasFailed } = useAnswer(call);

  // The focus goes to the caller, not to a button: a key pressed for the screen below must not answer the call.
  const caller = useRef<View>(null);
  useEffect(() => accessibility.setFocus(caller.current), []);

  const facts = [number, place].filter(Boolean);
  return (
    <View
      role="alertdialog"
      {...windowName(t`Incoming call from ${name}`)}
      testID="incoming-call"
      className="flex-1 bg-neutral-strong"
      style={{ paddingTop: insets.top, paddingBottom: insets.bottom }}
    >
      <LinearGradient
        colors={[background.neutral.stronger, background.beige.strongest]}
        style={[StyleSheet.absoluteFill, { pointerEvents: "none" }]}
      />
      <ScrollView
        className="flex-1"
        contentContainerClassName="grow items-center justify-center gap-8 px-6 py-8"
      >
        {room < ROOM_FOR_AVATAR ? null : (
          <RingingAvatar entity={entity} size={room < ROOM_FOR_LARGE_AVATAR ? "md" : "lg"} />
        )}
        <View
          ref={caller}
          accessible
          accessibilityLabel={[t`Incoming call`, name, ...facts].join(", ")}
          className="w-full items-center gap-2"
        >
          <Text variant="body1Normal" maxFontSize={MAX_FONT_SIZES.fact} className="text-neutral-strong">
            <Trans>Incoming call</Trans>
          </Text>
          <Text
            // Without `number`, the name is the phone number itself: it is long, and has to fit into one line.
            variant={number ? "ppmoriLargetitleHigh" : "ppmoriTitle1High"}
            maxFontSize={number ? MAX_FONT_SIZES.name : MAX_FONT_SIZES.fact}
            className="text-center text-neutral-strongest"
          >
            {name}
          </Text>
          {facts.map((fact) => (
            <Text
              key={fact}
              variant="body1Normal"
              maxFontSize={MAX_FONT_SIZES.fact}
              className="text-center text-neutral-stronger"
            >
              {fact}
            </Text>
          ))}
        </View>
      </ScrollView>
      <View className="gap-6 px-4 pt-2 pb-10">
        {hasFailed || consequence ? (
          <Text
            accessibilityLiveRegion="polite"
            maxFontSize={MAX_FONT_SIZES.label}
            className="text-center text-neutral-stronger"
          >
            {hasFailed ? <Trans>Something went wrong. Please try again.</Trans> : consequence}
          </Text>
        ) : null}
        <View className="flex-row justify-evenly">
          <AnswerButton
            label={t`Decline`}
            icon="phone-hangup"
            variant="red"
            // The user may just have declined another caller, and pressed twice.
            onPress={() => isPressInDoubt(READ_MS) || call.decline()}
          />
          <AnswerButton
            label={t`Answer`}
            icon="phone-filled"
            variant="green"
            loading={isAnswering}
            onPress={answer}
          />
        </View>
      </View>
      {/* The call may come up just as the user is pressing something else. */}
      <StrayPresses />
    </View>
  );
}
