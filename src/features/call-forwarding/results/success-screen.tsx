/*
 * Tells the user that call forwarding was switched on or off, with a check mark that plays once
 * and a button that closes the flow. useResult picks the sentences from the route, the flow's
 * store and the user's data, and the screen renders them in order. The personal number may arrive
 * after the first render, and the text then grows by a sentence.
 */
import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { ScrollView, View } from "react-native";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { Button } from "#/src/design-system/button";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { playNotificationHaptic } from "#/src/design-system/haptics";
import { LottieView } from "#/src/design-system/lottie-view";
import { useCloseFlowFromScreen, useHeldModal } from "#/src/design-system/modal-flow";
import { successCheckAnimation } from "#/src/design-system/success-check-animation";
import { Text } from "#/src/design-system/text";
import { getFirstRouteParamValue } from "#/src/features/contacts";
import { formatForDisplay, unbroken } from "#/src/foundation/phone-numbers/phone-number";
import { getBaseCallForwardingAction, isAction } from "../flow/actions";
import { useCallForwardingStore } from "../flow/store";

const CHECK_SIZE = 113;

/** What has changed for the user, in one or two sentences. */
function useResult(): string[] {
  const { t } = useLingui();
  const params = useLocalSearchParams();
  const flowAction = useCallForwardingStore((state) => state.action);
  const { data: personalNumber } = useGetUser((user) => user.personal_number);
  const countryCode = useUserCountryCode();
  // The route's action comes first, but it is free text, so isAction has to accept it. With
  // "disable" in the route and "enable" in the store the result is "disable"; an unknown word
  // falls back to the store.
  const named = getFirstRouteParamValue(params.action);
  // Compares the base action, so variants of an action share their text. Whatever doesn't come
  // down to "disable" is reported as enabled.
  if (getBaseCallForwardingAction(isAction(named) ? named : flowAction) === "disable")
    return [t`We disabled call forwarding.`, t`You can still receive calls on your Mavu Number.`];
  // Stays empty while the user is loading or has no personal number, and the second sentence is
  // then left out rather than shown with a gap.
  const formattedPersonalNumber = personalNumber && unbroken(formatForDisplay(personalNumber, countryCode));
  return [
    t`We successfully enabled call forwarding!`,
    ...(formattedPersonalNumber
      ? [t`You can now place and receive calls at ${formattedPersonalNumber}`]
      : []),
  ];
}

export function SuccessScreen() {
  const { t } = useLingui();
  // The ref goes on the wrapper around the title, which is the accessible element, so a screen
  // reader's focus lands on a header and not on the animation above it.
  const title = useAccessibilityAutoFocus();
  const close = useCloseFlowFromScreen();
  const result = useResult();
  useHeldModal();
  // The empty dependency list ties the haptic to the mount: the render that brings in the personal
  // number doesn't repeat it.
  useEffect(() => playNotificationHaptic("success"), []);

  return (
    <ScrollView
      className="flex-1 bg-miscellaneous-sheet-background-neutral"
      contentContainerClassName="grow items-center justify-center gap-4 px-6 pt-[104px] pb-10"
    >
      <LottieView
        source={successCheckAnimation}
        autoPlay
        loop={false}
        testID="call-forwarding-success-lottie"
        style={{ width: CHECK_SIZE, height: CHECK_SIZE }}
      />
      <View ref={title} accessible accessibilityRole="header">
        <Text variant="ppmoriTitleNormal" className="text-center text-neutral-strongest">
          {t`Success!`}
        </Text>
      </View>
      {result.map((sentence) => (
        <Text key={sentence} variant="body1Normal" className="text-center text-neutral-strongest">
          {sentence}
        </Text>
      ))}
      <Button
        variant="secondary"
        size="lg"
        testID="call-forwarding-success-cta"
        onPress={close}
        className="mt-4 w-full"
      >
        <Text variant="ppmoriBody1High" className="text-center text-onsecondary-strongest">
          {t`Take me to Mavu!`}
        </Text>
      </Button>
    </ScrollView>
  );
}
