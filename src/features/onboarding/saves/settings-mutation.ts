import { useMavuClient } from "#/src/api/client-provider";
import { getSettingsQueryKey, patchSettingsMutation, useOptimisticMutation } from "#/src/api/options";
import { STALE } from "#/src/api/stale";
import type { UserSettings } from "#/src/api/types";
import {
  buildOnboardingSettingsPatch,
  hasOnboardingSettingsPatch,
  type OnboardingAnswers,
} from "./settings-patch";

const onboardingSettingsMutationKey = ["onboarding", "settings", "save"];
/** Saves of one scope are sent one after another, in the order in which they were started. */
const onboardingSettingsMutationScope = { id: "onboarding-settings" };

/** Saves answers while the user goes on to the next step. Only the caller reports a failure. */
export function useOnboardingSettingsMutation() {
  const client = useMavuClient();
  return useOptimisticMutation(
    {
      ...patchSettingsMutation({ client }),
      scope: onboardingSettingsMutationScope,
      networkMode: "always",
      meta: { silent: true },
      gcTime: STALE.MINUTES.FIVE,
    },
    {
      queryKey: getSettingsQueryKey({ client }),
      mutationKey: onboardingSettingsMutationKey,
      updater: (settings: UserSettings, { body }) => void Object.assign(settings, body),
    },
  );
}

/** Sends all answers once more, since an earlier save may have failed in the background without the user noticing. */
export function useConfirmOnboardingSettingsSaved() {
  const { mutateAsync } = useOnboardingSettingsMutation();
  return async (answers: OnboardingAnswers): Promise<void> => {
    const body = buildOnboardingSettingsPatch(answers);
    if (hasOnboardingSettingsPatch(body)) await mutateAsync({ body });
  };
}
