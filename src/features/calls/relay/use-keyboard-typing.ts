import { useState } from "react";
import { MavuRtc } from "#/src/platform/rtc";
import { selectIsConnected } from "../engine/selectors";
import { useCallStore } from "../engine/store";

/** What was just typed, as the line wants it told: at the end of the text, or a step back. */
function describeChange(text: string, previous: string): string {
  if (text.length < previous.length) return "backspace";
  return text.slice(previous.length) || text.slice(-1);
}

/** Lets the other side follow the typing. */
export function createTypingTracker() {
  let lastText = "";

  return {
    onTextChange(text: string): void {
      const previous = lastText;
      lastText = text;
      const state = useCallStore.getState();
      const callId = state.activeCallId;
      if (callId === null || text === previous || !selectIsConnected(state)) return;
      MavuRtc.sendKeyboardTyping(callId, text, describeChange(text, previous)).catch(() => {});
    },
    /** For a text that changed without being typed. */
    syncText(text: string): void {
      lastText = text;
    },
  };
}

export const useKeyboardTyping = () => useState(createTypingTracker)[0];
