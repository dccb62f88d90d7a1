import { Vibration } from "react-native";
import { create } from "zustand";

export interface IncomingCall {
  callId: string;
  number: string;
  /** What the line says about the caller. */
  displayName?: string;
  /** Rejects when the line cannot be reached; the call rings on. */
  answer(): Promise<void>;
  decline(): void;
}

/** The calls that ring now, in the order in which they came; the app draws them. */
export const useRingerStore = create<{ ringing: readonly IncomingCall[] }>()(() => ({ ringing: [] }));

/** Before the buzz, its length, and the pause behind it. */
const BUZZ_MS = [0, 900, 1100];

/** Lets the phone ring; the answer silences it. */
export function ring(call: IncomingCall): () => void {
  useRingerStore.setState(({ ringing }) => ({ ringing: [...ringing, call] }));
  Vibration.vibrate(BUZZ_MS, true);
  return () => {
    const ringing = useRingerStore.getState().ringing.filter((other) => other !== call);
    useRingerStore.setState({ ringing });
    if (ringing.length === 0) Vibration.cancel();
  };
}
