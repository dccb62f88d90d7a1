import { useAddParticipant } from "../add-participant/use-add-participant";
import { useCallMoreOptionsSheet } from "../sheet-context";
import { InCallDialer } from "./in-call-dialer";
import { getLayoutMode } from "./presentation";

export function CallMoreOptionsDialerRoute() {
  const { dismiss, sheetLayoutIntent } = useCallMoreOptionsSheet();
  const { addParticipant } = useAddParticipant();
  const call = async (number: string) => {
    await addParticipant({ number });
    dismiss();
  };
  return (
    <InCallDialer.Provider layoutMode={getLayoutMode(sheetLayoutIntent)} onPressCall={call}>
      <InCallDialer.Root>
        <InCallDialer.NumberDisplay />
        <InCallDialer.Keypad />
      </InCallDialer.Root>
    </InCallDialer.Provider>
  );
}
