import { MavuRtc } from "#/src/platform/rtc";
import { selectActiveCall, selectIsConnected } from "../../engine/selectors";
import { callActions, useCallStore } from "../../engine/store";

/** What the user has just typed, as the line expects it: the added text, or "backspace". */
function describeChange(text: string, previous: string): string {
  if (text.length < previous.length) return "backspace";
  return text.slice(previous.length) || text.slice(-1);
}

const keyboardTyping = {
  /** Keeps the typed text with its call, and shows the typing to the other side. */
  onTextChange(text: string): void {
    const state = useCallStore.getState();
    const callId = state.activeCallId;
    const previous = selectActiveCall(state)?.draft;
    if (callId === null || previous === undefined || text === previous) return;
    callActions.updateCall(callId, { draft: text });
    if (!selectIsConnected(state)) return;
    MavuRtc.sendKeyboardTyping(callId, text, describeChange(text, previous)).catch(() => {});
  },
  /** For a text that changed without being typed. */
  syncText(text: string): void {
    const { activeCallId } = useCallStore.getState();
    if (activeCallId !== null) callActions.updateCall(activeCallId, { draft: text });
  },
};

export const useKeyboardTyping = () => keyboardTyping;
