import type { ServiceProvider } from "#/src/api/types";
import { SipCallStatus } from "#/src/platform/rtc/contract";
import { getCountryCode } from "./cached-user";
import { findParticipant } from "./participant-numbers";
import { type CallEntry, type CallParticipant, ParticipantTitleColor } from "./types";

const PARTICIPANT_TITLE_COLORS: readonly ParticipantTitleColor[] = Object.values(ParticipantTitleColor);

export const getParticipantDisplayName = ({
  contact,
  serviceProvider,
  formattedNumber,
}: {
  contact: { displayName: string } | null;
  serviceProvider: Pick<ServiceProvider, "name"> | null;
  formattedNumber: string;
}): string => contact?.displayName || serviceProvider?.name || formattedNumber;

/** A number has the same colour in every call. */
export function getParticipantTitleColor(phoneNumber: string): ParticipantTitleColor {
  let hash = 0;
  for (let index = 0; index < phoneNumber.length; index++) {
    hash = (Math.imul(hash, 31) + phoneNumber.charCodeAt(index)) >>> 0;
  }
  return PARTICIPANT_TITLE_COLORS[hash % PARTICIPANT_TITLE_COLORS.length] ?? ParticipantTitleColor.Blue;
}

export const isParticipantOnCall = ({ sipCallStatus }: Pick<CallParticipant, "sipCallStatus">): boolean =>
  sipCallStatus !== SipCallStatus.Hangup;

export const isParticipantAnswered = ({ sipCallStatus }: CallParticipant): boolean =>
  sipCallStatus === SipCallStatus.Active;

/** Stays a conference when all but one have left. */
export const isConferenceCall = ({ size }: CallEntry["participants"]): boolean => size >= 2;

export function getCallParticipantTitle({
  participants,
  otherSideNumber,
  displayName,
}: Pick<CallEntry, "participants" | "otherSideNumber" | "displayName">): string {
  const names = [...participants.values()].filter(isParticipantOnCall).map((party) => party.displayName);
  if (names.length > 0) return names.join(", ");
  const [, mainParty] = findParticipant(participants, otherSideNumber, getCountryCode()) ?? [];
  return mainParty?.displayName || displayName || "Unknown";
}
