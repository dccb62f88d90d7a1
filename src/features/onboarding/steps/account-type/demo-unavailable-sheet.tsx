/*
 * Wraps the kit's outcome sheet with the fixed texts about missing demo accounts.
 */
import { useLingui } from "@lingui/react/macro";
import type { ModalBottomSheetProps } from "#/src/design-system/modal-bottom-sheet";
import { OnboardingOutcomeSheet } from "../../kit";

interface DemoUnavailableSheetProps {
  isPresented: boolean;
  /**
   * Also runs when the main button is pressed. The sheet keeps no state, so the owner has to close
   * it or leave the step.
   */
  onDismissRequest: () => void;
  window?: ModalBottomSheetProps["window"];
  testID: string;
}

export function DemoUnavailableSheet(props: DemoUnavailableSheetProps) {
  const { t } = useLingui();
  return (
    <OnboardingOutcomeSheet
      {...props}
      variant="demo-unavailable"
      title={t`Demo accounts aren't available right now`}
      body={t`Demo accounts are coming soon. In the meantime, set up a personal Mavu account to keep going.`}
      primary={{ label: t`Pick another option`, onPress: props.onDismissRequest }}
    />
  );
}
