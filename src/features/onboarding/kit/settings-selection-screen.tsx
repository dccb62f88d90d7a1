/*
 * Combines an onboarding screen with a selection group and leaves the selection, the error and the
 * pending flag to the caller. While isPending is set, both the cards and the way back are blocked,
 * so the user can't leave in the middle of a save.
 */
import { OnboardingScreen } from "./screen";
import { OnboardingSelectionGroup, type OnboardingSelectionOption } from "./selection-group";

interface SettingsSelectionScreenProps<Value extends string> {
  title: string;
  subtitle?: string;
  testID: string;
  bodyPlacement?: "options" | "selection";
  options: readonly OnboardingSelectionOption<Value>[];
  selected?: Value | null;
  submitError?: string | null;
  isPending: boolean;
  onPressStart: (value: Value) => void;
  onSelect: (value: Value) => void | Promise<void>;
}

/** A step that asks the user to choose one of a few values for a setting. */
export function SettingsSelectionScreen<Value extends string>({
  title,
  subtitle,
  testID,
  bodyPlacement = "options",
  options,
  selected,
  submitError,
  isPending,
  onPressStart,
  onSelect,
}: SettingsSelectionScreenProps<Value>) {
  // The two differ in the space above the cards. They are different components, so changing
  // bodyPlacement on a mounted step would remount the group and lose its state.
  const Screen = bodyPlacement === "selection" ? OnboardingScreen.Selection : OnboardingScreen.Options;
  return (
    <Screen title={title} subtitle={subtitle} testID={testID} backDisabled={isPending}>
      <OnboardingSelectionGroup
        options={options}
        selected={selected}
        disabled={isPending}
        error={submitError}
        testIDPrefix={testID}
        onPressStart={onPressStart}
        onSelect={onSelect}
      />
    </Screen>
  );
}
