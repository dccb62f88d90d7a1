/*
 * Builds the screens that switch call forwarding on and off from one shared SetupScreen. The two
 * exported screens supply the texts and the base action, the controller holds the state and runs
 * the carrier's code, and CallForwardingLayout draws the result. The carriers on offer follow the
 * user's country.
 */
import { useLingui } from "@lingui/react/macro";
import { useUserCountryCode } from "#/src/api/queries/user";
import type { BaseCallForwardingAction } from "#/src/services/call-forwarding/carrier";
import {
  getFeaturedCallForwardingCarrierOptions,
  getSearchCallForwardingCarrierOptions,
} from "#/src/services/call-forwarding/carrier-options";
import {
  CallForwardingHeaderIcon,
  CallForwardingLayout,
  type CallForwardingLayoutProps,
} from "../picker/layout";
import { useInitialCallForwardingController } from "./use-initial-call-forwarding-controller";

interface SetupScreenProps extends Pick<CallForwardingLayoutProps, "title" | "subtitle" | "icon"> {
  /**
   * Decides what the controller does and names the test IDs: "disable" gives
   * "disable-call-forwarding-screen" and "call-forwarding-disable-button".
   */
  baseAction: BaseCallForwardingAction;
  label: string;
  /** What to do in the system's question. */
  hint: string;
}

function SetupScreen({ baseAction, label, hint, ...texts }: SetupScreenProps) {
  const { t } = useLingui();
  const countryCode = useUserCountryCode();
  // The controller and the layout get the same list, so a carrier proposed by the controller is
  // also one that the search can find.
  const searchCarriers = getSearchCallForwardingCarrierOptions(countryCode);
  // Called outside the keyed layout: a change of country mounts the layout anew, while the chosen
  // carrier and a running submit are kept.
  const setup = useInitialCallForwardingController({ baseAction, searchCarrierOptions: searchCarriers });
  return (
    <CallForwardingLayout
      {...texts}
      // Another country has other carriers to choose from.
      key={countryCode}
      testID={`${baseAction}-call-forwarding-screen`}
      carrierInput={{
        label: t`Please select your mobile carrier`,
        placeholder: t`Search more carriers`,
        carriers: getFeaturedCallForwardingCarrierOptions(countryCode),
        searchCarriers,
        value: setup.initialCarrierInputValue,
        onCarrierSelect: setup.selectCarrier,
        onCarrierClear: setup.clearCarrier,
      }}
      primaryAction={{
        children: label,
        disabled: !setup.canSubmit && !setup.isSubmitting,
        loading: setup.isSubmitting,
        // While submitting, canSubmit is false, yet the button isn't disabled, so that it shows
        // its loading state; submit itself ignores a second press. Before a carrier is chosen both
        // flags are false and the button is disabled.
        onPress: () => void setup.submit(),
        testID: `call-forwarding-${baseAction}-button`,
      }}
      callOverlay={{
        testID: `call-forwarding-${baseAction}-call-overlay`,
        visible: setup.callOverlayVisible,
        children: hint,
      }}
    />
  );
}

export function EnableCallForwardingScreen() {
  const { t } = useLingui();
  return (
    <SetupScreen
      baseAction="enable"
      title={t`Use Mavu for\nIncoming Calls`}
      subtitle={t`Call forwarding lets you receive calls on your existing phone number`}
      label={t`Activate`}
      hint={t`Tap 'Call' below to activate call forwarding.\nYou don't need to speak or hear and the call will disconnect after a few seconds.`}
    />
  );
}

/**
 * Unlike the enable screen it passes an icon of its own. The controller also proposes the user's
 * known carrier here, so the field may be filled in from the start.
 */
export function DisableCallForwardingScreen() {
  const { t } = useLingui();
  return (
    <SetupScreen
      baseAction="disable"
      icon={{
        children: <CallForwardingHeaderIcon name="phone-hangup" testID="call-forwarding-disable-icon" />,
      }}
      title={t`Disable call forwarding`}
      subtitle={t`This action will stop forwarding calls from your existing phone number\u00A0to\u00A0Mavu.`}
      label={t`Disable`}
      hint={t`Tap 'Call' below to disable call forwarding.\nYou don't need to speak or hear and the call will disconnect after a few seconds.`}
    />
  );
}
