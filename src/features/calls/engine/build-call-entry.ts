import { OrderedMap } from "#/packages/core/ordered-map";
import {
  CallDirection,
  CallEndReason,
  CallError,
  type NativeCall,
  ParticipantState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import { getCountryCode } from "./cached-user";
import { buildCallEntrySync, type CallEntryFields } from "./call-entry";
import { buildParticipant, enrichParticipant } from "./participants";
import { callActions, useCallStore } from "./store";
import { type CallEntry, CallKind, type CallParticipant } from "./types";

export function getCallerNumber({
  direction,
  from,
  otherSideNumber,
}: Pick<NativeCall, "direction" | "from" | "otherSideNumber">): string | null {
  const [first, second] =
    direction === CallDirection.Incoming ? [from, otherSideNumber] : [otherSideNumber, from];
  return first ?? second ?? null;
}

const withName = (participant: CallParticipant, displayName: string | undefined): CallParticipant =>
  displayName ? { ...participant, displayName } : participant;

function seedParticipant({ otherSideNumber, displayName, direction }: CallEntryFields): CallParticipant {
  const base = {
    identity: `sip_${otherSideNumber}`,
    phoneNumber: otherSideNumber,
    state: ParticipantState.Active,
    // A caller is on the line from the start. Otherwise the transcript would say later that they joined.
    sipCallStatus: direction === CallDirection.Incoming ? SipCallStatus.Active : SipCallStatus.Dialing,
  };
  return withName(enrichParticipant(base, null, null, getCountryCode()), displayName);
}

/** Needs no waiting: the other party is shown by their number until `nameOtherParty` has found the name. */
export function seedCallEntry(fields: CallEntryFields): CallEntry {
  const entry = buildCallEntrySync(fields);
  if (fields.participants || !fields.otherSideNumber) return entry;
  const participant = seedParticipant(fields);
  return { ...entry, participants: OrderedMap.from([[participant.phoneNumber, participant]]) };
}

/**
 * Finds out who the other party of a seeded entry is and writes it into the store. The call may have got its id
 * meanwhile; a party that the line has since reported itself is left alone.
 */
export async function nameOtherParty({
  participants,
  otherSideNumber,
  displayName,
}: CallEntry): Promise<void> {
  const seed = participants.get(otherSideNumber);
  if (!seed) return;
  const named = withName(await buildParticipant(seed, getCountryCode()), displayName);
  for (const [callId, entry] of useCallStore.getState().calls) {
    if (entry.participants.get(seed.phoneNumber) === seed) callActions.upsertParticipant(callId, named);
  }
}

/** For a call that the app didn't start itself. */
export const seedEntryFromNativeCall = (callId: string, nativeCall: NativeCall): CallEntry =>
  seedCallEntry({
    otherSideNumber: getCallerNumber(nativeCall) ?? "",
    callKind: CallKind.Relay,
    state: nativeCall.state,
    displayName: nativeCall.displayName,
    direction: nativeCall.direction ?? null,
    callResult: { callId, error: CallError.None, endReason: CallEndReason.None },
  });
