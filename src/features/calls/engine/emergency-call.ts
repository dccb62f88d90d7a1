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

/** Whether this is the number of the emergency services. */
export const isEmergency = (number: string): boolean =>
  isEmergencyNumber(number, getCountryCode(), getCachedUser()?.calling_code);

/** The numbers that the user has called or added. An incoming call's own number isn't one, even if 911 calls back. */
function getCalledNumbers({ direction, otherSideNumber, participants }: CallEntry): string[] {
  const [mainKey] = findParticipant(participants, otherSideNumber, getCountryCode()) ?? [];
  const added = [...participants].flatMap(([key, party]) =>
    key !== mainKey && isParticipantOnCall(party) ? [key] : [],
  );
  return direction === CallDirection.Incoming ? added : [otherSideNumber, ...added];
}

/** The emergency number that the user has called or added, if there is one. */
export const findHelpNumber = (call: CallEntry): string | undefined =>
  getCalledNumbers(call).find(isEmergency);

const isCallForHelp = (call: CallEntry): boolean => !isOver(call) && findHelpNumber(call) !== undefined;

/** Whether the user is calling 911 in any of their calls, from the press on that starts it. */
export const selectIsCallingForHelp = (state: CallStoreState): boolean => {
  const { calls, callAttemptId, pendingOutgoingCallContext: pending } = state;
  if (pending?.attemptId === callAttemptId && isEmergency(pending.otherSideNumber)) return true;
  return [...calls.values()].some(isCallForHelp);
};

/** Opens the question for the user's address, which comes before 911 is added to a running call. */
export const askForPlaceOfHelp = (dialedNumber: string): void =>
  callActions.setCallPreflightBlockerState({
    type: CallPreflightBlockerType.EmergencyLocation,
    context: CallPreflightBlockerContext.Outgoing,
    dialedNumber,
  });
