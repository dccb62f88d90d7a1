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

  const finish = () => {
    isOver = true;
    stopRinging?.();
  };
  const decline = () => {
    finish();
    call.decline();
  };
  const answer = async () => {
    if ((await MavuPermissions.requestPermission("microphone")) === "granted") return call.answer();
    // The call rings on: the user can still allow the microphone, or decline.
    if (!isOver) onMicrophoneMissing();
  };

  void isMicrophoneAllowed().then((isAllowed) => {
    if (isOver) return;
    if (isAllowed) onRinging();
    stopRinging = ring({ ...call, answer, decline });
    // `onRinging` may have declined the call at once.
    if (isOver) stopRinging();
  });
  return finish;
}
