/*
 * Asks for access to the contacts, or lets the user skip that, and reports the answer to the
 * onboarding machine. Both buttons end in `goOn`, so the machine gets the same kind of event
 * either way, and a refusal doesn't stop onboarding. While the system prompt is open, `isAsking`
 * keeps the user from skipping as well.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { type PermissionStatus, permissionsActions } from "#/src/services/permissions";
import { OnboardingScreen } from "../../kit";
import { useSend } from "../../machine/flow";
import { ContactsPermissionVideo } from "./contacts-permission-video";

/**
 * Never rejects: a failed request counts as "denied", so `allow` always reaches `goOn`.
 */
async function requestContacts(): Promise<PermissionStatus> {
  try {
    const status = await permissionsActions.request("contacts");
    // "unavailable" is turned into "denied", while other answers such as "limited" or "blocked"
    // are passed on as they are.
    return status === "unavailable" ? "denied" : status;
  } catch {
    return "denied";
  }
}

export function PermissionsScreen() {
  const { t } = useLingui();
  const submit = useSend("SUBMIT.permissions");
  const [isAsking, setAsking] = useState(false);
  /** `attPermissionResult` is null, since Android has no permission for tracking. */
  const goOn = (result: PermissionStatus) => submit({ result, attPermissionResult: null });
  const allow = async () => {
    setAsking(true);
    // The answer is submitted before the buttons are released, so skipping can't slip in ahead of
    // it.
    goOn(await requestContacts());
    setAsking(false);
  };
  return (
    <OnboardingScreen
      title={t`Access your contacts`}
      subtitle={t`So you can easily call your friends and family`}
      bodyOffset="permissionsMedia"
      fillBody
      fillBodyFooterClearance="full"
      testID="onboarding.permissions"
    >
      <ContactsPermissionVideo />
      <OnboardingScreen.PrimaryCta loading={isAsking} onPress={allow} testID="onboarding.permissions.allow">
        {isAsking ? t`Asking...` : t`Allow Contacts`}
      </OnboardingScreen.PrimaryCta>
      <OnboardingScreen.SecondaryCta
        disabled={isAsking}
        onPress={() => goOn("denied")}
        testID="onboarding.permissions.skip"
      >
        {t`Skip for now`}
      </OnboardingScreen.SecondaryCta>
    </OnboardingScreen>
  );
}
