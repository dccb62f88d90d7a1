import { CallDirection } from "#/src/platform/rtc/contract";
import { getCachedUser, getCountryCode } from "./cached-user";
import { isEmergencyNumber } from "./emergency-number";
import { isParticipantOnCall } from "./participant-names";
import { findParticipant } from "./participant-numbers";
import { isOver } from "./selectors";
import { callActions } from "./store";
import {
  type CallEntry,
  CallPreflightBlockerContext,
  CallPreflightBlockerType,
  type CallStoreState,
} from "./types";

/** Whether help answers there. */
export const isHelp = (number: string): boolean =>
  isEmergencyNumber(number, getCountryCode(), getCachedUser()?.calling_code);

/** Whom the user has called, or added to the call. Help may also call back, and then nobody waits for it. */
function getCalledNumbers({ direction, otherSideNumber, participants }: CallEntry): string[] {
  const [mainKey] = findParticipant(participants, otherSideNumber, getCountryCode()) ?? [];
  const added = [...participants].flatMap(([key, party]) =>
    key !== mainKey && isParticipantOnCall(party) ? [key] : [],
  );
  return direction === CallDirection.Incoming ? added : [otherSideNumber, ...added];
}

const isCallForHelp = (call: CallEntry): boolean => !isOver(call) && getCalledNumbers(call).some(isHelp);

/** Whether the user is calling for help, in whichever of their calls, from the press on that does it. */
export const selectIsCallingForHelp = (state: CallStoreState): boolean => {
  const { calls, callAttemptId, pendingOutgoingCallContext: pending } = state;
  if (pending?.attemptId === callAttemptId && isHelp(pending.otherSideNumber)) return true;
  return [...calls.values()].some(isCallForHelp);
};

/** Help joins a running call only once it is known where to send it. */
export const askForPlaceOfHelp = (dialedNumber: string): void =>
  callActions.setCallPreflightBlockerState({
    type: CallPreflightBlockerType.EmergencyLocation,
    context: CallPreflightBlockerContext.Outgoing,
    dialedNumber,
  });
