import { useLingui } from "@lingui/react/macro";
import { SettingsSelectionScreen } from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import type { HearingDevice } from "../../machine/types";
import { useOnboardingSettingsMutation } from "../../saves/settings-mutation";
import { getHearingDevicePreferenceSetting } from "../../saves/settings-patch";
import { useSettingsSelectionController } from "../../saves/settings-selection";

export function HearingDeviceScreen() {
  const { t } = useLingui();
  const submit = useSend("SUBMIT.hearingDevice");
  const { mutateAsync } = useOnboardingSettingsMutation();
  const controller = useSettingsSelectionController<HearingDevice>({
    restored: useSnapshot(({ context }) => context.hearingDevice),
    onSubmit: (choice) =>
      mutateAsync({ body: { hearing_device_preference: getHearingDevicePreferenceSetting(choice) } }),
    onSubmitSuccess: (choice) => submit({ choice }),
    errorCategory: "settings",
    logLabel: "hearing-device",
  });
  const option = (value: HearingDevice, label: string) => ({
    value,
    label,
    size: "compact" as const,
    accessibilityHint: t`Selects this hearing-device option.`,
  });
  return (
    <SettingsSelectionScreen
      {...controller}
      title={t`Do you use any hearing devices?`}
      subtitle={t`This helps Mavu tailor your call audio setup.`}
      testID="onboarding.hearing-device"
      options={[
        option("hearingAids", t`Hearing aids`),
        option("cochlearImplants", t`Cochlear implants`),
        option("both", t`Both`),
        option("none", t`None`),
      ]}
    />
  );
}
