import { appState } from "#/src/platform/app-state";
import { MavuPermissions } from "#/src/platform/permissions";
import { type IncomingCall, ring } from "./ringer";

interface Reactions {
  /** The app may know of the call. */
  onRinging(): void;
  /** Without a microphone the call can't be answered, and the app isn't told of it. */
  onMicrophoneMissing(): void;
}

const isMicrophoneAllowed = async () => (await MavuPermissions.checkPermission("microphone")) === "granted";

/** Rings until the returned function says that the call is answered or over. */
export function receiveCall(call: IncomingCall, { onRinging, onMicrophoneMissing }: Reactions): () => void {
  let isOver = false;
  let stopRinging: (() => void) | undefined;

  const silence = () => {
    stopRinging?.();
    stopRinging = undefined;
  };
  const finish = () => {
    isOver = true;
    silence();
    returns.remove();
  };
  const start = () => {
    stopRinging ??= ring({ ...call, answer, decline });
  };
  const decline = () => {
    finish();
    call.decline();
  };
  const answer = async () => {
    if ((await MavuPermissions.requestPermission("microphone")) === "granted") return call.answer();
    silence();
    if (!isOver) onMicrophoneMissing();
  };

  // Back from the phone's settings, where a refused microphone can still be allowed.
  const returns = appState.onChange(async (state) => {
    if (state !== "active" || stopRinging) return;
    if ((await isMicrophoneAllowed()) && !isOver) start();
  });
  void isMicrophoneAllowed().then((isAllowed) => {
    if (isOver) return;
    if (isAllowed) onRinging();
    start();
  });
  return finish;
}
