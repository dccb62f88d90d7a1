import { useRouter } from "expo-router";
import { isDemoAccount, isFccCountry } from "#/src/api/compliance-rules";
import type { CommunicationPreference } from "#/src/api/enums";
import { usePatchSettings, useSettings } from "#/src/api/queries/settings";
import { useGetUser } from "#/src/api/queries/user";
import { callDisplaySettingsActions, useCallDisplaySettingsStore } from "#/src/features/calls";
import { getChangeServiceTargetForm } from "#/src/features/compliance";
import { getLogger } from "#/src/foundation/logger";

const logger = getLogger("settings.call-preferences");

export function useCallPreferencesController() {
  const router = useRouter();
  const { mutate: patchSettings } = usePatchSettings();
  const settings = useSettings((all) => ({
    communicationPreference: all.communication_preference,
    sendOnReturn: all.send_msg_on_return ?? false,
    hideBadLanguage: !(all.show_profanities ?? true),
    blockSpamCalls: all.block_spam_calls ?? false,
    captionMySpeech: all.transcribe_quendo_side ?? false,
  })).data;
  const user = useGetUser((all) => ({ country: all.country_code, identity: all.settings?.identity })).data;
  const pipCaptionsEnabled = useCallDisplaySettingsStore((state) => state.pipCaptionsEnabled);

  const communicationPreference = settings?.communicationPreference;
  const canChangeCommunicationPreference = Boolean(user?.country && user.identity && communicationPreference);

  return {
    handleLanguageAndTone: () => router.navigate("/settings/language-tone"),
    communicationPreference,
    canChangeCommunicationPreference,
    handleCommunicationPreferenceChange(attemptedPreference: CommunicationPreference) {
      if (attemptedPreference === communicationPreference || !canChangeCommunicationPreference) return;
      if (isFccCountry(user?.country) && !isDemoAccount(user?.identity)) {
        // The law wants the consent for the other service first; that flow saves the choice itself.
        const params = { targetForm: getChangeServiceTargetForm(attemptedPreference) };
        router.navigate({ pathname: "/compliance/change-service-type", params });
        return;
      }
      patchSettings(
        { body: { communication_preference: attemptedPreference } },
        {
          onError: (error) =>
            logger.warn("communication preference update failed", {
              attemptedPreference,
              error,
              previousPreference: communicationPreference,
            }),
        },
      );
    },
    sendOnReturn: settings?.sendOnReturn ?? false,
    setSendOnReturn: (value: boolean) => patchSettings({ body: { send_msg_on_return: value } }),
    hideBadLanguage: settings?.hideBadLanguage ?? false,
    setHideBadLanguage: (value: boolean) => patchSettings({ body: { show_profanities: !value } }),
    blockSpamCalls: settings?.blockSpamCalls ?? false,
    setBlockSpamCalls: (value: boolean) => patchSettings({ body: { block_spam_calls: value } }),
    captionMySpeech: settings?.captionMySpeech ?? false,
    setCaptionMySpeech: (value: boolean) => patchSettings({ body: { transcribe_quendo_side: value } }),
    pipCaptionsEnabled,
    setPipCaptionsEnabled: callDisplaySettingsActions.setPipCaptionsEnabled,
  };
}
