import { OrderedMap } from "#/packages/core/ordered-map";
import { getLogger } from "#/src/foundation/logger";
import { type NativeParticipant, SipCallStatus } from "#/src/platform/rtc/contract";
import { getCountryCode } from "./cached-user";
import { isParticipantAnswered, isParticipantOnCall } from "./participant-names";
import { findParticipant, hasLostCountry } from "./participant-numbers";
import { buildParticipant } from "./participants";
import { getEntry } from "./selectors";
import { callActions } from "./store";
import { generateParticipantJoinedMessage, generateParticipantLeftMessage } from "./system-messages";
import type { CallEntry, CallParticipant } from "./types";

type Participants = CallEntry["participants"];

const logger = getLogger("call-participants");

let lastRevision = 0;

/** Key and colour of a party never change, and a name that was found stays if a later report has none. */
function mergeParticipantUpdate(
  previous: CallParticipant | undefined,
  next: CallParticipant,
): CallParticipant {
  if (!previous) return next;
  const isUnknown = !next.contact && !next.serviceProvider;
  const hadName =
    previous.contact !== null ||
    previous.serviceProvider !== null ||
    previous.displayName !== previous.formattedNumber;
  const named =
    isUnknown && (hadName || hasLostCountry(previous.phoneNumber, next.phoneNumber)) ? previous : next;
  return {
    ...next,
    phoneNumber: previous.phoneNumber,
    titleColor: previous.titleColor,
    contact: next.contact ?? previous.contact,
    serviceProvider: next.serviceProvider ?? previous.serviceProvider,
    displayName: named.displayName,
    formattedNumber: named.formattedNumber,
  };
}

/** The parties as reported, then those who have left. */
function mergeParticipants(
  previous: Participants,
  reported: readonly CallParticipant[],
  countryCode: string,
): Participants {
  const unclaimed = new Map(previous);
  const merged = new Map<string, CallParticipant>();
  for (const participant of reported) {
    const [key, self] = findParticipant(unclaimed, participant.phoneNumber, countryCode) ?? [];
    if (key !== undefined) unclaimed.delete(key);
    merged.set(key ?? participant.phoneNumber, mergeParticipantUpdate(self, participant));
  }
  for (const [key, participant] of unclaimed) {
    if (merged.has(key)) continue;
    merged.set(
      key,
      participant.pending ? participant : { ...participant, sipCallStatus: SipCallStatus.Hangup },
    );
  }
  return OrderedMap.from(merged);
}

/** Tells in the transcript who joined and who left, once more than two people talk. */
function detectParticipantStateChanges(callId: string, previous: Participants, next: Participants): void {
  const onCall = (participants: Participants) =>
    [...participants].filter(([, participant]) => isParticipantOnCall(participant));
  const [before, after] = [onCall(previous), onCall(next)];
  if (before.length <= 1 && after.length <= 1) return;

  for (const [key, participant] of after) {
    const self = previous.get(key);
    const wasCalled = self && isParticipantOnCall(self) && !isParticipantAnswered(self);
    if (wasCalled && isParticipantAnswered(participant)) {
      callActions.addMessage(callId, generateParticipantJoinedMessage(participant.displayName));
    }
  }
  for (const [key, participant] of before) {
    const isStillThere = after.some(([other]) => other === key);
    if (isParticipantAnswered(participant) && !isStillThere) {
      callActions.addMessage(callId, generateParticipantLeftMessage(participant.displayName));
    }
  }
}

/** Takes over the line's list of parties, once their names are found. A later list that is ready first wins. */
export async function updateParticipants(
  callId: string,
  participants: readonly NativeParticipant[],
): Promise<void> {
  const participantsRevision = ++lastRevision;
  const countryCode = getCountryCode();
  try {
    const built = await Promise.all(participants.map((base) => buildParticipant(base, countryCode)));
    const entry = getEntry(callId);
    if (!entry || participantsRevision < (entry.participantsRevision ?? 0)) return;
    const next = mergeParticipants(entry.participants, built, countryCode);
    detectParticipantStateChanges(callId, entry.participants, next);
    callActions.updateCall(callId, { participants: next, participantsRevision });
  } catch (error) {
    logger.error("updateParticipants failed during transform", { error });
  }
}
