import { t } from "@lingui/core/macro";
import { getLogger } from "#/src/foundation/logger";
import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import { appState } from "#/src/platform/app-state";
import { type IncomingCall, useRingerStore } from "#/src/platform/rtc/ringer";
import {
  forgetPressedButton,
  isNotifiedCall,
  setNotifiedCall,
  usePressedButtons,
} from "#/src/services/notifications/incoming-calls";
import { getCountryCode } from "../engine/cached-user";
import { resolveParticipantName } from "../engine/participants";
import { answerCall, useAnswers } from "./use-answer";

const logger = getLogger("incoming-call");

/** Shows the notification at once, and again when the caller's name is found. */
async function showNotification({ callId, number, displayName }: IncomingCall): Promise<void> {
  const firstName = displayName || formatForDisplay(number) || t`Unknown caller`;
  await setNotifiedCall({ callId, number, caller: firstName });
  const caller = await resolveParticipantName(number, getCountryCode(), firstName);
  if (isNotifiedCall(callId)) await setNotifiedCall({ callId, number, caller });
}

function applyPressedButton(call: IncomingCall): void {
  const button = usePressedButtons.getState()[call.callId];
  // "Answer" also opens the app. It counts once the app is in front, since only then it can ask for the microphone.
  if (!button || (button === "answer" && appState.current() !== "active")) return;
  forgetPressedButton(call.callId);
  if (button === "answer") void answerCall(call);
  else call.decline();
}

function update(): void {
  useRingerStore.getState().ringing.forEach(applyPressedButton);
  // Only the first ringing call has a notification, as only the first is on the screen.
  const [call] = appState.current() === "active" ? [] : useRingerStore.getState().ringing;
  // A call that is being answered needs none: the phone may just be asking for the microphone, in front of the app.
  const next = call && useAnswers.getState()[call.callId] !== "under way" ? call : undefined;
  if (isNotifiedCall(next?.callId)) return;
  (next ? showNotification(next) : setNotifiedCall(undefined)).catch((error: unknown) =>
    logger.warn("The call's notification could not be shown", { error }),
  );
}

/**
 * While the app is in the background, a notification shows the ringing call and takes the user's answer. Works without
 * screens, since Android may have removed them.
 */
export function showRingingCallNotifications(): void {
  for (const store of [useRingerStore, usePressedButtons, useAnswers]) store.subscribe(update);
  appState.onChange(update);
}
