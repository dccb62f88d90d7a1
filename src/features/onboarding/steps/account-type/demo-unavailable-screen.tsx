/*
 * Shows the notice about demo accounts as a step of its own, where dismissing it sends `BACK`.
 */
import { useSend } from "../../machine/flow";
import { DemoUnavailableSheet } from "./demo-unavailable-sheet";

export function DemoUnavailableScreen() {
  const back = useSend("BACK");
  return (
    <DemoUnavailableSheet
      isPresented
      onDismissRequest={() => back()}
      testID="onboarding.outcome.demo-unavailable"
    />
  );
}
