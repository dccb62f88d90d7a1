import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { FormName } from "#/src/api/compliance-rules";
import { useComplianceFormId } from "#/src/api/queries/compliance";
import { getConsentStatement } from "#/src/features/compliance";
import { logger } from "#/src/foundation/logger";
import {
  ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP,
  ONBOARDING_KEYBOARD_CTA_GAP,
  OnboardingFieldError,
  OnboardingScreen,
} from "../../kit";
import { useSend } from "../../machine/flow";
import { getOnboardingApiErrorMessage } from "../../saves/error-message";
import { useOnboardingConsentMutation } from "./consent-mutation";
import { OnboardingConsentStatementPanel, SIGNING_DELAY_MS } from "./statement-panel";

const STATEMENT = getConsentStatement(FormName.IP_RELAY);
const GAP_BELOW = { marginBottom: ONBOARDING_KEYBOARD_CTA_GAP - ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP };

export function IpRelayConsentScreen() {
  const { t } = useLingui();
  const { formId, retry } = useComplianceFormId(FormName.IP_RELAY);
  const { mutateAsync, isPending } = useOnboardingConsentMutation();
  const sendConsent = useSend("SUBMIT.ipRelayConsent");
  const [error, setError] = useState<string>();

  const confirm = async () => {
    if (formId === undefined || isPending) return;
    setError(undefined);
    try {
      await mutateAsync({
        body: { form_id: formId, accepted_at: new Date().toISOString(), withdrew: false },
      });
      sendConsent();
    } catch (err) {
      logger.warn("[onboarding] IP Relay consent submit failed", { err });
      setError(getOnboardingApiErrorMessage("consent", err));
    }
  };

  return (
    <OnboardingScreen.ConsentCompact
      title={t`One last step`}
      subtitle={t`Please confirm your eligibility below`}
      keyboardAwareBody={false}
      testID="onboarding.ip-relay-consent"
    >
      <OnboardingConsentStatementPanel
        statement={STATEMENT}
        className="flex-1"
        style={GAP_BELOW}
        testIDBase="onboarding.ip-relay-consent"
      />
      <OnboardingFieldError
        error={retry ? t`Couldn't load the consent form.` : error}
        className="pt-3"
        testID="onboarding.ip-relay-consent.error"
      />
      <OnboardingScreen.PrimaryCta
        disabled={!retry && (formId === undefined || isPending)}
        loading={isPending}
        enterDelayMs={SIGNING_DELAY_MS}
        signs
        onPress={retry ?? (() => void confirm())}
        testID="onboarding.ip-relay-consent.agree"
      >
        {retry ? t`Try again` : t`I Confirm`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.ConsentCompact>
  );
}
