import { wait } from "#/packages/core/wait";
import type { Logger } from "#/src/foundation/logger";
import { phoneNumbersMatch } from "#/src/foundation/phone-numbers/phone-number";
import { MavuRtc } from "#/src/platform/rtc";
import { CallDirection, CallEndReason, CallState, type NativeCall } from "#/src/platform/rtc/contract";
import { abandonStaleCall, trackStart } from "../engine/abandoned-calls";
import { getCallerNumber, seedCallEntry } from "../engine/build-call-entry";
import { buildPendingOutgoingCallId } from "../engine/call-ids";
import { removeCallFromStore } from "../engine/remove-call";
import { getEntry, isOver, selectActiveCall } from "../engine/selectors";
import { callActions, useCallStore } from "../engine/store";
import { CallKind, type PendingOutgoingCallContext } from "../engine/types";
import { admitCall, showCall } from "./active-call";
import { handleCallStateEvent } from "./call-state";

/** Ten seconds in all. */
const LOOKS = 30;
const LOOK_INTERVAL_MS = 350;

interface NativeCallLink {
  pathParams: Partial<Record<string, string>>;
  queryParams: Partial<Record<string, string>>;
}

/** Makes room for the call, unless the user is on another one or already sees this one. */
function isScreenFreeFor(number: string, logger: Logger): boolean {
  const { activeCallId } = useCallStore.getState();
  const active = selectActiveCall(useCallStore.getState());
  if (!activeCallId || !active) return true;
  if (isOver(active)) {
    removeCallFromStore(activeCallId);
    return true;
  }
  if (phoneNumbersMatch(active.otherSideNumber, number)) {
    callActions.updateCall(activeCallId, { hasShownCallScreen: true });
  } else {
    logger.warn("[deep-links] native-started call arrived while another call is active");
  }
  return false;
}

const isOutgoingCallTo =
  (number: string) =>
  (call: NativeCall): boolean =>
    call.direction === CallDirection.Outgoing &&
    call.state !== CallState.Ended &&
    phoneNumbersMatch(getCallerNumber(call) ?? "", number);

/** The phone may open the app before it has placed the call. */
async function findNativeCall(number: string): Promise<NativeCall | undefined> {
  let found: NativeCall | undefined;
  for (let look = 1; look <= LOOKS && !found?.callId; look++) {
    if (look > 1) await wait(LOOK_INTERVAL_MS);
    found = MavuRtc.getCalls().find(isOutgoingCallTo(number));
  }
  return found;
}

async function adopt(attempt: PendingOutgoingCallContext, placeholderId: string, logger: Logger) {
  const call = await trackStart(attempt, findNativeCall(attempt.otherSideNumber));
  if (useCallStore.getState().callAttemptId !== attempt.attemptId) {
    // The user hung up before the call could be found.
    if (call?.callId && !getEntry(call.callId)) await abandonStaleCall(call.callId);
    return;
  }
  if (call && !call.callId) {
    logger.warn("[deep-links] native-started call never exposed a call id");
    return;
  }
  // Applies the call's present state, since the app may have missed its first events.
  if (call) handleCallStateEvent(call.callId, call.state, CallEndReason.None);
  else logger.warn("[deep-links] native-started call not found");
  removeCallFromStore(placeholderId);
}

/** Shows a call that was placed from the phone's own dialer. Answers whether the link named one. */
export function handleNativeCallAction({ pathParams, queryParams }: NativeCallLink, logger: Logger): boolean {
  const otherSideNumber = pathParams.number || queryParams.number;
  if (!otherSideNumber) {
    logger.warn("[deep-links] /native-call missing number param");
    return false;
  }
  if (!isScreenFreeFor(otherSideNumber, logger)) return true;

  const attemptId = callActions.advanceCallAttemptId();
  const attempt = {
    callKind: CallKind.Relay,
    otherSideNumber,
    attemptId,
    originScreen: "native-dialer",
  };
  const placeholderId = buildPendingOutgoingCallId(attemptId);
  const entry = seedCallEntry({
    ...attempt,
    direction: CallDirection.Outgoing,
    state: CallState.Initiating,
    hasShownCallScreen: true,
  });
  admitCall(placeholderId, entry);
  showCall(placeholderId);
  adopt(attempt, placeholderId, logger).catch((error) =>
    logger.error("[deep-links] native-started call adoption failed", { error }),
  );
  return true;
}
