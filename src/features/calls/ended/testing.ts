/*
 * Builds the call entries, parties and messages that the tests of the ended call work with. Each
 * builder fills in plausible defaults and takes overrides, so a test states just what matters to
 * it. Parties are keyed by phone number and messages name their sender, which is how the two are
 * matched.
 */
import { OrderedMap } from "#/packages/core/ordered-map";
import {
  CallEndReason,
  CallError,
  CallState,
  ParticipantState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import { buildCallEntrySync } from "../engine/call-entry";
import {
  type CallEntry,
  CallKind,
  type CallParticipant,
  MessageKind,
  ParticipantTitleColor,
  type TranscriptMessage,
} from "../engine/types";

/**
 * The other side of the default call and the default sender of a message.
 */
export const MAYA = "+19175550142";
export const CLINIC = "+13125550107";

/**
 * The overrides are spread last and win. The display name is empty by default, so a test that
 * needs a name has to give one.
 */
export const party = (phoneNumber: string, fields: Partial<CallParticipant> = {}): CallParticipant => ({
  identity: phoneNumber,
  phoneNumber,
  state: ParticipantState.Active,
  sipCallStatus: SipCallStatus.Hangup,
  contact: null,
  serviceProvider: null,
  displayName: "",
  formattedNumber: phoneNumber,
  titleColor: ParticipantTitleColor.Orange,
  ...fields,
});

export const parties = (...list: CallParticipant[]): CallEntry["participants"] =>
  OrderedMap.from(list.map((each) => [each.phoneNumber, each]));

/**
 * Shared by all tests in a file and never reset, so ids are unique but a test shouldn't expect a
 * certain one.
 */
let lastId = 0;

/**
 * Every message gets the same time unless told otherwise. The cast allows overrides that belong to
 * different kinds of message.
 */
export const said = (text: string, fields: Partial<TranscriptMessage> = {}): TranscriptMessage =>
  ({
    kind: MessageKind.Segment,
    segmentId: `segment-${++lastId}`,
    sender: MAYA,
    createdAt: 1_000,
    text,
    ...fields,
  }) as TranscriptMessage;

/**
 * Keyed by segment id, which said makes different for each message.
 */
export const transcript = (...messages: TranscriptMessage[]): CallEntry["messages"] =>
  OrderedMap.from(messages.map((message) => [message.segmentId, message]));

/** A relay call of half an hour, hung up by the user. */
export const endedCall = (fields: Partial<CallEntry> = {}): CallEntry =>
  buildCallEntrySync({
    callKind: CallKind.Relay,
    otherSideNumber: MAYA,
    state: CallState.Ended,
    elapsed: 1800,
    callResult: { callId: "call-1", error: CallError.None, endReason: CallEndReason.User },
    userId: "casey",
    ...fields,
  });
