/*
 * Holds the screens on which setting up or checking call forwarding ends badly, all built from
 * CallForwardingError. Each offers a message to support with a text already filled in, and all but
 * FailureScreen offer a second try as well. The two screens for a lost link share LinkLostScreen
 * and differ in their texts and in what the retry does. Route parameters and the flow's store tell
 * a screen how it was reached and which number to call.
 */
import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams, useRouter } from "expo-router";
import { useAnalytics } from "#/src/analytics/provider";
import { CallKind, startCall } from "#/src/features/calls";
import { getFirstRouteParamValue } from "#/src/features/contacts";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { useCallForwardingActions, useCallForwardingStore } from "../flow/store";
import { useLateCallForwardingSuccess } from "../verification/use-late-call-forwarding-success";
import { CallForwardingError } from "./call-forwarding-error";

/** The check didn't find the forwarding working, and there is nothing left to try. */
export function FailureScreen() {
  const { t } = useLingui();
  const analytics = useAnalytics();
  const { source } = useLocalSearchParams();
  // Enabled for any other source too, also when the parameter is missing; a check started from
  // "verify-connection" is the one exception.
  useLateCallForwardingSuccess({ enabled: getFirstRouteParamValue(source) !== "verify-connection" });
  const contactSupport = () => {
    // These strings are not translated, so the event reads the same in each language, unlike the
    // label on the button.
    analytics.track("ui_element_tapped", {
      screen_name: "call_forwarding_failure",
      element_id: "contact_support",
      element_type: "button",
      element_label: "Contact Support",
    });
    openSupportNewMessage(t`Hi, I wasn’t able to forward my number to Mavu.`);
  };
  return (
    <CallForwardingError testID="call-forwarding-failure-screen">
      <CallForwardingError.Title variant="ppmoriTitle1High" className="max-w-[320px]">
        {t`Ugh, we’re having trouble at the moment`}
      </CallForwardingError.Title>
      <CallForwardingError.Subtitle>{t`No worries, you can still use Mavu!`}</CallForwardingError.Subtitle>
      <CallForwardingError.Button
        variant="secondary"
        testID="call-forwarding-failure-contact-support"
        onPress={contactSupport}
      >
        {t`Contact Support`}
      </CallForwardingError.Button>
    </CallForwardingError>
  );
}

interface LinkLostScreenProps {
  /**
   * Becomes part of the test IDs together with retryName: "not-linked" and "link-again" give
   * "call-forwarding-not-linked-link-again". Renaming either changes what tests look for.
   */
  name: "no-longer-linked" | "not-linked";
  /**
   * Expected in the user's language already, as is retryLabel; they are shown as given.
   */
  title: string;
  retryName: string;
  retryLabel: string;
  onRetry: () => void;
}

/**
 * The primary button retries and the plain one below it writes to support; the explanation is the
 * same for both screens.
 */
function LinkLostScreen({ name, title, retryName, retryLabel, onRetry }: LinkLostScreenProps) {
  const { t } = useLingui();
  const contactSupport = () =>
    openSupportNewMessage(
      t`Hi, I'm trying to verify my connection after forwarding my number to Mavu but I am getting an error.`,
    );
  return (
    <CallForwardingError testID={`call-forwarding-${name}-screen`}>
      <CallForwardingError.Title>{title}</CallForwardingError.Title>
      <CallForwardingError.Subtitle>
        {t`This may happen if you’ve turned off call forwarding outside of Mavu, switched mobile carriers, or changed phone numbers.`}
      </CallForwardingError.Subtitle>
      <CallForwardingError.Button
        variant="primary"
        testID={`call-forwarding-${name}-${retryName}`}
        onPress={onRetry}
      >
        {retryLabel}
      </CallForwardingError.Button>
      <CallForwardingError.Button
        variant="naked"
        testID={`call-forwarding-${name}-contact-support`}
        onPress={contactSupport}
      >
        {t`Contact support`}
      </CallForwardingError.Button>
    </CallForwardingError>
  );
}

export function NoLongerLinkedScreen() {
  const { t } = useLingui();
  const router = useRouter();
  const { reset } = useCallForwardingActions();
  return (
    <LinkLostScreen
      name="no-longer-linked"
      title={t`Your calls are not forwarded to Mavu`}
      retryName="try-again"
      retryLabel={t`Try call forwarding again`}
      onRetry={() => {
        // The flow's store is reset before the enable screen comes to the front, so that screen
        // doesn't go on from the state of the old attempt.
        reset();
        // Goes back to the enable screen if it is in the stack, closing what lies above it, and
        // otherwise replaces this screen. A push would leave this error underneath.
        router.dismissTo("/call-forwarding/enable");
      }}
    />
  );
}

/**
 * Differs from NoLongerLinkedScreen in keeping the flow's store as it is: the retry just
 * navigates.
 */
export function NotLinkedScreen() {
  const { t } = useLingui();
  const router = useRouter();
  return (
    <LinkLostScreen
      name="not-linked"
      title={t`Your number is not linked`}
      retryName="link-again"
      retryLabel={t`Link my number again`}
      onRetry={() => router.dismissTo("/call-forwarding/enable")}
    />
  );
}

/** The carrier's customer service couldn't be called. */
export function CallFailureScreen() {
  const { t } = useLingui();
  const router = useRouter();
  const params = useLocalSearchParams();
  const carrier = useCallForwardingStore((state) => state.selectedCarrier);
  // The number in the route wins over the one of the chosen carrier. Without the parameter the
  // carrier's customer service number is used, and without a carrier there is none.
  const number = getFirstRouteParamValue(params.number) ?? carrier?.customerServiceNumber;
  // Dials the same number again without leaving the screen first. With no number, or an empty one,
  // there is nothing to dial, so the user goes back a step. The call's promise is not awaited.
  const tryAgain = () => {
    if (number) void startCall(CallKind.Relay, number, "call-forwarding");
    else router.back();
  };
  return (
    <CallForwardingError testID="call-forwarding-call-failure-screen">
      <CallForwardingError.Title>{t`We weren’t able to make a call`}</CallForwardingError.Title>
      <CallForwardingError.Subtitle>
        {t`This can happen for multiple reasons. Please check your connection and try\u00A0again.`}
      </CallForwardingError.Subtitle>
      <CallForwardingError.Button
        variant="primary"
        testID="call-forwarding-call-failure-contact-support"
        onPress={() => openSupportNewMessage(t`Hi, I tried to set up call forwarding but my call failed.`)}
      >
        {t`Contact Mavu Support`}
      </CallForwardingError.Button>
      <CallForwardingError.Button
        variant="naked"
        testID="call-forwarding-call-failure-try-again"
        onPress={tryAgain}
      >
        {t`Try Again`}
      </CallForwardingError.Button>
    </CallForwardingError>
  );
}
