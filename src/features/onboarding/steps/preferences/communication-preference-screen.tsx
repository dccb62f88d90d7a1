import { useLingui } from "@lingui/react/macro";
import { Identity, VoiceGender } from "#/src/api/enums";
import { isAllowed, usePermission } from "#/src/services/permissions";
import { SettingsSelectionScreen } from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import type { CommunicationPreference } from "../../machine/types";
import { useOnboardingSettingsMutation } from "../../saves/settings-mutation";
import { getCommunicationPreferenceSetting } from "../../saves/settings-patch";
import { useSettingsSelectionController } from "../../saves/settings-selection";

export function CommunicationPreferenceScreen() {
  const { t } = useLingui();
  const restored = useSnapshot(({ context }) => context.communicationPreference);
  const isIdentityPending = useSnapshot(({ context }) => context.defaultIdentityPending);
  const { status } = usePermission("contacts");
  const contactsPermissionResult = isAllowed(status) ? status : null;
  const submit = useSend("SUBMIT.communicationPreference");
  const { mutateAsync } = useOnboardingSettingsMutation();
  const controller = useSettingsSelectionController<CommunicationPreference>({
    restored,
    onSubmit: (choice) =>
      mutateAsync({
        body: {
          communication_preference: getCommunicationPreferenceSetting(choice),
          ...(choice === "speaking" && { voice_gender: VoiceGender.NEUTRAL }),
          ...(isIdentityPending && { identity: Identity.DEAF }),
        },
      }),
    onSubmitSuccess: (choice) => submit({ choice, contactsPermissionResult }),
    errorCategory: "settings",
    logLabel: "communication-preference",
  });
  return (
    <SettingsSelectionScreen
      {...controller}
      title={t`Are you comfortable using your voice to speak on phone calls?`}
      testID="onboarding.communication-preference"
      options={[
        {
          value: "speaking",
          label: t`Yes, I normally use my voice`,
          description: t`You'll speak and see real-time captions of what others say`,
        },
        {
          value: "typing",
          label: t`No, I want to type my responses`,
          description: t`You'll type your messages and a voice will speak them`,
        },
      ]}
    />
  );
}
