import { CallState } from "#/src/platform/rtc/contract";
import { getCachedUser, getCountryCode } from "./cached-user";
import { isEmergencyNumber } from "./emergency-number";
import { isParticipantOnCall } from "./participant-names";
import type { CallEntry, CallStoreState } from "./types";

function isCallForHelp({ state, isEnding, otherSideNumber, participants }: CallEntry): boolean {
  if (state === CallState.Ended || isEnding) return false;
  const added = [...participants.values()].filter(isParticipantOnCall);
  return [otherSideNumber, ...added.map(({ phoneNumber }) => phoneNumber)].some((number) =>
    isEmergencyNumber(number, getCountryCode(), getCachedUser()?.calling_code),
  );
}

/** Whether the user is calling for help, in whichever of their calls. */
export const selectIsCallingForHelp = ({ calls }: CallStoreState): boolean =>
  [...calls.values()].some(isCallForHelp);
