import { t } from "@lingui/core/macro";
import { useRouter } from "expo-router";
import { useEffect, useRef, useState } from "react";
import { isDemoAccount, isFccCountry } from "#/src/api/compliance-rules";
import { ServiceType } from "#/src/api/enums";
import { ensureBlockedNumbers } from "#/src/api/queries/blocked-numbers";
import { usePortingRequest, useUnsignedRequiredConsentForService } from "#/src/api/queries/compliance";
import { usePatchSettings, useSettings } from "#/src/api/queries/settings";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { Alert } from "#/src/design-system/alert";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import { useReachablePhoneNumbers } from "../reachable-phone-numbers";

const SWITCH_RESET_MS = 500;

/** Loads the list ahead for the next screen, which asks again itself. */
const warmBlockedNumbers = () => void ensureBlockedNumbers().catch(() => {});

/** Counts up once the call-forwarding flow covers the screen: the switch then shows the stored setting again. */
function useSwitchReset() {
  const [resetKey, setResetKey] = useState(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const resetSoon = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setResetKey((key) => key + 1), SWITCH_RESET_MS);
  };
  return { resetKey, resetSoon };
}

export function usePhoneNumberController() {
  const router = useRouter();
  const countryCode = useUserCountryCode();
  const user = useGetUser((all) => ({
    personalNumber: all.personal_number,
    serviceType: all.service_type,
    identity: all.settings?.identity,
  })).data;
  const settings = useSettings((all) => ({
    isForwarded: all.call_forwarding_enabled,
    callerIdEnabled: all.verified_caller_id_enabled,
    usedIpRelay: all.used_ip_relay,
  })).data;
  const { mutate: patchSettings } = usePatchSettings();
  const portingRequest = usePortingRequest().data;
  const unsignedConsent = useUnsignedRequiredConsentForService();
  const { resetKey, resetSoon } = useSwitchReset();
  useEffect(warmBlockedNumbers, []);

  const isRegulated = Boolean(user?.identity) && !isDemoAccount(user?.identity) && isFccCountry(countryCode);

  return {
    forwardCallsToMavu: settings?.isForwarded ?? false,
    forwardCallsToMavuDisabled: settings?.isForwarded === undefined,
    forwardCallsToMavuResetKey: resetKey,
    callerIdEnabled: settings?.callerIdEnabled,
    callerIdNumber: user?.personalNumber ? formatForDisplay(user.personalNumber, countryCode) : "",
    reachablePhoneNumbers: useReachablePhoneNumbers(),
    showConsentNotice: isRegulated && !unsignedConsent.isLoading && Boolean(unsignedConsent.data),
    showSetDefaultProvider: user?.serviceType === ServiceType.IP_RELAY && settings?.usedIpRelay === "yes",
    handleForwardCallsToMavuChange(value: boolean) {
      resetSoon();
      const action = value ? "enable" : "disable";
      router.navigate({ pathname: `/call-forwarding/${action}`, params: { action } });
    },
    handleCallerIdChange: (value: boolean) => patchSettings({ body: { verified_caller_id_enabled: value } }),
    handleConsentLinkPress: () => router.navigate("/settings/privacy"),
    handleVerifyConnection: () =>
      router.navigate({
        pathname: "/call-forwarding/verifying",
        params: { source: "verify-connection" },
      }),
    handleBlockedContacts() {
      warmBlockedNumbers();
      router.navigate("/(app)/(tabs)/settings/blocked-contacts");
    },
    handleSetDefaultProvider() {
      if (!portingRequest?.phone_number || !portingRequest.provider) {
        router.navigate("/(app)/(tabs)/settings/default-provider");
        return;
      }
      Alert.alert(
        t`Transfer in progress`,
        t`Please contact our support team if you'd like to make changes to the form or cancel the transfer.`,
        [
          { text: t`Cancel`, style: "cancel" },
          {
            text: t`Contact Support`,
            onPress: () => openSupportNewMessage(t`I'd like to modify/cancel my default provider request`),
          },
        ],
      );
    },
  };
}
