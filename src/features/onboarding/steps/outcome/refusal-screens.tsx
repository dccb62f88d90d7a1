/*
 * Shows the sheets for the cases in which onboarding can't go on: an error, a VPN, an unsupported
 * number or an unsupported country. The screens hold no state. Their buttons either send `RETRY`
 * or `EXIT` to the onboarding machine, which decides what comes next, or open help outside of it.
 * Small hooks build the buttons that several screens share, and `CountrySheet` holds the texts
 * that two of them share.
 */
import { useLingui } from "@lingui/react/macro";
import { EXTERNAL_URLS, openSupportNewMessage, openWebView } from "#/src/foundation/external-links";
import {
  type OnboardingOutcomeAction,
  OnboardingOutcomeSheet,
  type OnboardingOutcomeSheetProps,
} from "../../kit";
import { useSend } from "../../machine/flow";

/**
 * A hook, since it reads the translations and the machine's sender, so it has to be called on
 * every render and never under a condition. The arrow function keeps the press event from being
 * passed to `retry` as data.
 */
function useTryAgain(): OnboardingOutcomeAction {
  const { t } = useLingui();
  const retry = useSend("RETRY");
  return { label: t`Try again`, onPress: () => retry() };
}

/**
 * Opens the help page in a web view and sends nothing to the machine, so the sheet's step is
 * unchanged when the user comes back.
 */
function useLearnMore(): OnboardingOutcomeAction {
  const { t } = useLingui();
  return {
    label: t`Learn More`,
    trailingIconName: "open-in-new",
    onPress: () => openWebView(EXTERNAL_URLS.faq, { title: t`Help Center` }),
  };
}

/**
 * `message` is already translated by the caller. It is handed to support as the text of the new
 * message, so each screen names its own problem.
 */
function useContactSupport(message: string): OnboardingOutcomeAction {
  const { t } = useLingui();
  return { label: t`Contact Support`, onPress: () => openSupportNewMessage(message) };
}

export function AcquireErrorScreen() {
  const { t } = useLingui();
  return (
    <OnboardingOutcomeSheet
      isPresented
      variant="error"
      title={t`We are sorry, but something went wrong.`}
      body={t`Our team has been notified and we will work to solve it ASAP. In the meantime, please try again, or contact our support team.`}
      primary={useTryAgain()}
      secondary={useContactSupport(t`I need help finishing onboarding.`)}
      testID="onboarding.outcome.error"
    />
  );
}

/**
 * Offers the help page instead of support, since the user can solve this alone by turning the VPN
 * off and trying again.
 */
export function AcquireVpnScreen() {
  const { t } = useLingui();
  return (
    <OnboardingOutcomeSheet
      isPresented
      variant="vpn"
      title={t`Are you using a VPN?`}
      body={t`You seem to be using a proxy service. Please turn off these services and try again.`}
      primary={useTryAgain()}
      secondary={useLearnMore()}
      testID="onboarding.outcome.vpn"
    />
  );
}

export function AcquireVoipScreen() {
  const { t } = useLingui();
  // The same event as in `useTryAgain`. Only the label differs, because trying again with the same
  // number wouldn't help.
  const retry = useSend("RETRY");
  return (
    <OnboardingOutcomeSheet
      isPresented
      variant="voip"
      title={t`Your phone number is\nnot supported`}
      body={t`Please try registering with a different phone\u00a0number.`}
      primary={{ label: t`Use a different number`, onPress: () => retry() }}
      secondary={useContactSupport(t`I need help with a phone number that is not supported.`)}
      testID="onboarding.outcome.voip"
    />
  );
}

/**
 * Limits the callers to the buttons and the test ID, so that the title, body and variant stay the
 * same for both country screens.
 */
type CountrySheetProps = Pick<OnboardingOutcomeSheetProps, "primary" | "secondary" | "testID">;

function CountrySheet(props: CountrySheetProps) {
  const { t } = useLingui();
  return (
    <OnboardingOutcomeSheet
      isPresented
      variant="country-not-supported"
      title={t`Country not supported`}
      body={t`You seem to be located in a country we do not support yet.`}
      {...props}
    />
  );
}

/**
 * The hooks are called while the props are built, which is allowed because this happens on every
 * render in the same order.
 */
export const AcquireCountryUnsupportedScreen = () => (
  <CountrySheet
    primary={useTryAgain()}
    secondary={useLearnMore()}
    testID="onboarding.outcome.country-not-supported"
  />
);

/**
 * The only button sends `EXIT`. Unlike the other country screen, this one offers neither a retry
 * nor a help page.
 */
export function AcquireWaitlistIneligibleScreen() {
  const { t } = useLingui();
  const exit = useSend("EXIT");
  return (
    <CountrySheet
      primary={{ label: t`Got it`, onPress: () => exit() }}
      testID="onboarding.outcome.waitlist-ineligible"
    />
  );
}
