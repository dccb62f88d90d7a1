import { t } from "@lingui/core/macro";
import { useUserCountryCode } from "#/src/api/queries/user";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { maskPhoneNumber } from "#/src/foundation/phone-numbers/phone-number";
import { MavuRtc } from "#/src/platform/rtc";
import { CallEndReason, CallState, ParticipantState, SipCallStatus } from "#/src/platform/rtc/contract";
import { getLastingCallName } from "../../engine/call-ids";
import { askForPlaceOfHelp, isEmergency } from "../../engine/emergency-call";
import { EmergencyOrigin } from "../../engine/emergency-number";
import { isParticipantOnCall } from "../../engine/participant-names";
import { toComparableNumber } from "../../engine/participant-numbers";
import { buildParticipant } from "../../engine/participants";
import { getEntry, selectIsOnCall } from "../../engine/selectors";
import { startCall } from "../../engine/start-call";
import { callActions, useCallStore } from "../../engine/store";
import { CallKind, type CallParticipant } from "../../engine/types";
import { resumeActiveCall } from "../../events/held-calls";

const logger = getLogger("call-participants");

interface AddParticipantOptions {
  /** As typed or chosen. */
  number: string;
  /** Spares looking up who the number belongs to. */
  contact?: { id: string; displayName: string };
  countryCode?: string;
  /** For 911: the user's location has been reported. */
  isPlaceKnown?: boolean;
}

/** Answers how to find the call again: the line may give an outgoing one its id meanwhile. */
function followCall(callId: string): () => string {
  const call = getEntry(callId);
  const name = call && getLastingCallName(callId, call);
  return () => {
    const { calls } = useCallStore.getState();
    return [...calls].find(([id, each]) => getLastingCallName(id, each) === name)?.[0] ?? callId;
  };
}

function isOnCall(callId: string, phoneNumber: string): boolean {
  const participant = getEntry(callId)?.participants.get(phoneNumber);
  return participant !== undefined && isParticipantOnCall(participant);
}

/** Whether the call has ended without the user hanging up. */
function hasBeenLeft(callId: string): boolean {
  const call = getEntry(callId);
  return call?.state === CallState.Ended && call.callResult.endReason !== CallEndReason.User;
}

/**
 * Shows the participant at once, and removes them again if the line refuses. If the call has ended before 911 could
 * join it, 911 is called in a new call.
 */
async function invite(getCallId: () => string, participant: CallParticipant, dialled: string): Promise<void> {
  const { phoneNumber, displayName } = participant;
  const invitedTo = getCallId();
  callActions.upsertParticipant(invitedTo, participant);
  // On hold, the user couldn't hear or read what 911 says.
  if (isEmergency(phoneNumber)) resumeActiveCall();
  try {
    await MavuRtc.addParticipant(invitedTo, phoneNumber);
  } catch (error) {
    const callId = getCallId();
    callActions.removeParticipant(callId, phoneNumber);
    const number = maskPhoneNumber(phoneNumber);
    logger.error("addParticipant failed — reverted optimistic seed", { callId, number, error });
    if (isEmergency(phoneNumber) && hasBeenLeft(callId)) {
      const options = { replaceActiveEndedCallId: callId };
      return startCall(CallKind.Relay, dialled, EmergencyOrigin.EmergencyLocation, options);
    }
    toast.error(t`Couldn't add ${displayName}. Please try again.`);
    // One more press then calls 911, instead of the whole way through the options.
    if (isEmergency(phoneNumber) && selectIsOnCall(useCallStore.getState())) askForPlaceOfHelp(dialled);
  }
}

export function useAddParticipant() {
  const userCountryCode = useUserCountryCode();

  /** Settles once the line has answered, whatever its answer. */
  async function addParticipant({
    number,
    contact,
    countryCode = userCountryCode,
    isPlaceKnown = false,
  }: AddParticipantOptions): Promise<void> {
    const { activeCallId } = useCallStore.getState();
    if (!number.trim() || activeCallId === null) return;
    const getCallId = followCall(activeCallId);
    const phoneNumber = toComparableNumber(number, countryCode);
    const isDuplicate = () => {
      const callId = getCallId();
      if (!isOnCall(callId, phoneNumber)) return false;
      const context = { callId, number: maskPhoneNumber(phoneNumber) };
      logger.debug("participant already on call, skipping duplicate add", context);
      return true;
    };
    if (isDuplicate()) return;
    if (!isPlaceKnown && isEmergency(phoneNumber)) return askForPlaceOfHelp(phoneNumber);
    const participant = await buildParticipant(
      {
        identity: `sip_${phoneNumber}`,
        phoneNumber,
        state: ParticipantState.Joining,
        sipCallStatus: SipCallStatus.Dialing,
      },
      countryCode,
      { contact: contact && { ...contact, phoneNumbers: [phoneNumber] }, pending: true },
    );
    // A second press may have come while the names were looked up.
    if (!isDuplicate()) await invite(getCallId, participant, number);
  }

  return { addParticipant };
}
