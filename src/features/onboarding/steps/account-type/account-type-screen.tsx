/*
 * Asks who will use the app, saves the answer as a setting and passes it on to the flow. The
 * selection controller runs the sequence: `onSubmit` saves, and `onSubmitSuccess` then moves the
 * flow on. The choice for somebody else never enters that sequence, but opens a sheet from which
 * the user returns to the options.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { OverlayWindow } from "#/src/design-system/overlay-window";
import { SettingsSelectionScreen } from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import type { AccountType } from "../../machine/types";
import { useOnboardingSettingsMutation } from "../../saves/settings-mutation";
import { getAccountTypeSettingsPatch, hasOnboardingSettingsPatch } from "../../saves/settings-patch";
import { useSettingsSelectionController } from "../../saves/settings-selection";
import { DemoUnavailableSheet } from "./demo-unavailable-sheet";

export function AccountTypeScreen() {
  const { t } = useLingui();
  const name = useSnapshot(({ context }) => context.name);
  // "  Ada Moreno" gives "Ada". A blank name splits into one empty string, which falls through to
  // the translated "there".
  const greeting = name.trim().split(" ")[0] || t`there`;
  const submit = useSend("SUBMIT.accountType");
  const { mutateAsync } = useOnboardingSettingsMutation();
  const [isDemoSheetOpen, setDemoSheetOpen] = useState(false);
  // `resetSelection` is taken out because only the sheet needs it; the rest is spread into the
  // selection screen.
  const { resetSelection, ...controller } = useSettingsSelectionController<AccountType>({
    restored: useSnapshot(({ context }) => context.accountType),
    onSubmit: async (choice) => {
      // A choice without anything to save skips the request. Otherwise the save is awaited, so its
      // failure rejects `onSubmit`.
      const body = getAccountTypeSettingsPatch(choice);
      if (hasOnboardingSettingsPatch(body)) await mutateAsync({ body });
    },
    onSubmitSuccess: (choice) => submit({ choice }),
    errorCategory: "settings",
    logLabel: "account-type",
  });
  return (
    <>
      <SettingsSelectionScreen
        {...controller}
        onSelect={(choice) =>
          choice === "testingForSomeoneElse" ? setDemoSheetOpen(true) : controller.onSelect(choice)
        }
        title={t`Hey ${greeting}, how do you plan on using Mavu?`}
        testID="onboarding.account-type"
        options={[
          {
            value: "myself",
            label: t`I'll be using it myself`,
            description: t`Set up my personal Mavu account`,
          },
          {
            value: "testingForSomeoneElse",
            label: t`I'm testing for someone else`,
            description: t`Try Mavu on behalf of a friend, family, or patient`,
          },
        ]}
      />
      <DemoUnavailableSheet
        isPresented={isDemoSheetOpen}
        window={OverlayWindow}
        onDismissRequest={() => {
          // Closing the sheet isn't enough: the option would stay marked although it was never
          // submitted.
          setDemoSheetOpen(false);
          resetSelection();
        }}
        testID="onboarding.account-type.demo-unavailable"
      />
    </>
  );
}
