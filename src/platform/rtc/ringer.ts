import { create } from "zustand";
import { appState } from "../app-state";
import { report } from "../report";
import { ringer } from "../ringer";

export interface IncomingCall {
  callId: string;
  number: string;
  /** What the line says about the caller. */
  displayName?: string;
  /** The user is talking to somebody else. */
  isSecond?: boolean;
  /** Rejects when the line cannot be reached; the call rings on. */
  answer(): Promise<void>;
  decline(): void;
}

/** The calls that ring now, in the order in which they came; the app draws them. */
export const useRingerStore = create<{ ringing: readonly IncomingCall[] }>()(() => ({ ringing: [] }));

const SOUND = "incoming_call";
const BUZZ_MS = [0, 900, 1100];

/** Turns a sound or the vibration on and off. A failure is only reported: the call is shown all the same. */
function createSwitch(turnOn: () => void, turnOff: () => void) {
  let isOn = false;
  return (isWanted: boolean) => {
    if (isWanted === isOn) return;
    isOn = isWanted;
    try {
      if (isOn) turnOn();
      else turnOff();
    } catch (error) {
      report("the phone failed to ring", { error });
    }
  };
}
const sound = createSwitch(() => ringer.play(SOUND), ringer.stop);
const buzz = createSwitch(() => ringer.buzz(BUZZ_MS), ringer.stopBuzzing);

/** Rings only while the app is in front; otherwise the call's notification does. */
function follow(): void {
  const { ringing } = useRingerStore.getState();
  const isInFront = appState.current() === "active";
  sound(isInFront && ringing.some(({ isSecond }) => !isSecond));
  buzz(isInFront && ringing.length > 0 && !ringer.isSilent());
}
useRingerStore.subscribe(follow);
appState.onChange(follow);

/** Lets the phone ring; the answer silences it. */
export function ring(call: IncomingCall): () => void {
  useRingerStore.setState(({ ringing }) => ({ ringing: [...ringing, call] }));
  return () =>
    useRingerStore.setState(({ ringing }) => ({ ringing: ringing.filter((other) => other !== call) }));
}
