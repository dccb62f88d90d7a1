import { create } from "zustand";
import { OrderedMap } from "#/packages/core/ordered-map";
import { withDevtools } from "#/src/foundation/debug";
import { resetAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import type { AudioDevice, MessageStatusUpdate, SentMessage } from "#/src/platform/rtc/contract";
import { isGenericTechnicalCallErrorReason } from "./error-presentation";
import { LANGUAGE_FAILURE_PREFIX, withRecentFailure } from "./language-failure-times";
import { computePartialDelta, insertMessage, isInterim, sortMessages } from "./messages";
import {
  type CallEntry,
  type CallErrorRetryContext,
  type CallErrorScreenState,
  type CallParticipant,
  type CallPreflightBlockerState,
  CallPreflightBlockerType,
  type CallStoreState,
  MessageKind,
  type PendingOutgoingCallContext,
  type TranscriptMessage,
} from "./types";

const initialState: CallStoreState = {
  activeCallId: null,
  calls: OrderedMap.empty(),
  pendingIncomingCallId: null,
  audioDevices: [],
  selectedAudioDevice: undefined,
  callAttemptId: 0,
  callErrorScreenState: null,
  callErrorRetryContext: null,
  pendingOutgoingCallContext: null,
  callPreflightBlockerState: null,
};

/** The calls the app knows of. Everybody reads it; only `callActions` writes it. */
export const useCallStore = create<CallStoreState>()(withDevtools(() => initialState, { name: "CallStore" }));

const set = useCallStore.setState;

/** Changes one call; without the call, or without a change to it, nobody is notified. */
function changeCall(callId: string, change: (entry: CallEntry) => Partial<CallEntry> | undefined): void {
  set((state) => {
    const entry = state.calls.get(callId);
    const changes = entry && change(entry);
    return changes ? { calls: state.calls.set(callId, { ...entry, ...changes }) } : state;
  });
}

type MessageFields = Pick<
  CallEntry,
  "messages" | "lastDtmfMessageId" | "lastSegmentId" | "partialMessagesCount"
>;

/** Runs for every spoken word: its cost must not grow with the transcript. */
function withMessage(fields: MessageFields, message: TranscriptMessage): MessageFields {
  const delta = computePartialDelta(fields.messages.get(message.segmentId), message);
  return {
    ...insertMessage(fields.messages, message, fields.lastDtmfMessageId),
    lastSegmentId: message.kind === MessageKind.Segment ? message.segmentId : fields.lastSegmentId,
    partialMessagesCount: Math.max(0, fields.partialMessagesCount + delta),
  };
}

const pickMessageFields = ({
  messages,
  lastDtmfMessageId,
  lastSegmentId,
  partialMessagesCount,
}: CallEntry): MessageFields => ({ messages, lastDtmfMessageId, lastSegmentId, partialMessagesCount });

/** Counts technical failures in a row: "Call again" adds one, any other call starts at one. */
function withFailureCount(
  screen: CallErrorScreenState,
  retry: CallErrorRetryContext | null,
): CallErrorScreenState {
  if (!isGenericTechnicalCallErrorReason(screen.reason)) return screen;
  const isRetry =
    retry?.attemptId === screen.attemptId &&
    retry.callKind === screen.callKind &&
    retry.otherSideNumber === screen.otherSideNumber;
  return {
    ...screen,
    genericTechnicalFailureAttempts: isRetry ? retry.genericTechnicalFailureAttempts + 1 : 1,
  };
}

export const callActions = {
  /** Begins a new attempt to call. Earlier attempts that are still running then show nothing any more. */
  advanceCallAttemptId(): number {
    const callAttemptId = useCallStore.getState().callAttemptId + 1;
    set({ callAttemptId });
    return callAttemptId;
  },

  addCall: (callId: string, entry: CallEntry) => set(({ calls }) => ({ calls: calls.set(callId, entry) })),

  updateCall: (callId: string, fields: Partial<CallEntry>) => changeCall(callId, () => fields),

  /** Moves a call to the id under which the line knows it. */
  replaceCallId: (oldId: string, newId: string, fields: Partial<CallEntry> = {}) =>
    set((state) => {
      const entry = state.calls.get(oldId);
      if (!entry) return state;
      return {
        calls: state.calls.delete(oldId).set(newId, { ...entry, ...fields }),
        activeCallId: state.activeCallId === oldId ? newId : state.activeCallId,
      };
    }),

  removeCall: (callId: string) =>
    set((state) => (state.calls.has(callId) ? { calls: state.calls.delete(callId) } : state)),

  setActiveCallId: (activeCallId: string | null) =>
    set(({ callPreflightBlockerState: question }) => ({
      activeCallId,
      callErrorScreenState: null,
      // The question for the 911 address stays open when this call ends and the one on hold comes back.
      callPreflightBlockerState:
        question?.type === CallPreflightBlockerType.EmergencyLocation ? question : null,
    })),

  /** Shows an ended call again after the call that was to replace it has failed. The error's screen stays above it. */
  returnToCall: (callId: string) =>
    set((state) =>
      state.activeCallId === null && state.calls.has(callId) ? { activeCallId: callId } : state,
    ),

  setPendingIncomingCallId: (pendingIncomingCallId: string | null) => set({ pendingIncomingCallId }),

  setCallErrorScreenState: (screen: CallErrorScreenState | null) =>
    set(({ callErrorRetryContext }) => ({
      callErrorScreenState: screen && withFailureCount(screen, callErrorRetryContext),
      callErrorRetryContext: null,
    })),
  clearCallErrorScreenState: () => set({ callErrorScreenState: null, callErrorRetryContext: null }),

  setCallErrorRetryContext: (callErrorRetryContext: CallErrorRetryContext) => set({ callErrorRetryContext }),
  clearCallErrorRetryContext: () => set({ callErrorRetryContext: null }),

  setPendingOutgoingCallContext: (pendingOutgoingCallContext: PendingOutgoingCallContext) =>
    set({ pendingOutgoingCallContext }),
  clearPendingOutgoingCallContext: () => set({ pendingOutgoingCallContext: null }),

  setCallPreflightBlockerState: (callPreflightBlockerState: CallPreflightBlockerState) =>
    set({ callPreflightBlockerState }),
  clearCallPreflightBlockerState: () => set({ callPreflightBlockerState: null }),

  /** A call keeps the time of its first connection, however often it reconnects. */
  markConnectedTime: (callId: string) =>
    set((state) => {
      const entry = state.calls.get(callId);
      if (!entry || entry.startTime !== undefined) return state;
      const startTime = Date.now();
      const introHumanAnsweredAt = entry.introHumanAnsweredAt ?? startTime;
      return {
        calls: state.calls.set(callId, { ...entry, startTime, introHumanAnsweredAt }),
        callErrorRetryContext: null,
      };
    }),

  addMessage: (callId: string, message: TranscriptMessage) =>
    changeCall(callId, (entry) => withMessage(entry, message)),

  /** Adds lines that come late, each at its place in time. */
  addMessages: (callId: string, messages: readonly TranscriptMessage[]) =>
    changeCall(callId, (entry) => {
      if (messages.length === 0) return undefined;
      const fields = messages.reduce(withMessage, pickMessageFields(entry));
      return { ...fields, messages: sortMessages(fields.messages) };
    }),

  /** Forgets the captions heard in a language that has since been changed, except the given sender's. */
  dropUncertainCaptions: (callId: string, sender: string) =>
    changeCall(callId, ({ messages, uncertainCaptionsSince, partialMessagesCount }) => {
      if (uncertainCaptionsSince === null) return undefined;
      const isDropped = (message: TranscriptMessage) =>
        message.kind === MessageKind.Segment &&
        message.uncertainSince === uncertainCaptionsSince &&
        message.sender !== sender;
      const interim = [...messages.values()].filter((message) => isDropped(message) && isInterim(message));
      return {
        messages: messages.filter((message) => !isDropped(message)),
        partialMessagesCount: Math.max(0, partialMessagesCount - interim.length),
        uncertainCaptionsSince: null,
      };
    }),

  /** A typed message keeps its place when the line gives it its own id. */
  confirmMessage: (callId: string, ownId: string, { messageId, sender }: SentMessage) =>
    changeCall(callId, ({ messages }) => ({
      messages: OrderedMap.from(
        [...messages].map(([id, message]) =>
          id === ownId
            ? [messageId, { ...message, segmentId: messageId, savedId: ownId, sender, status: "processing" }]
            : [id, message],
        ),
      ),
    })),

  updateMessageStatus: ({ callId, messageId, status }: MessageStatusUpdate) =>
    changeCall(callId, ({ messages }) => {
      const message = messages.get(messageId);
      if (message?.kind !== MessageKind.Chat) return undefined;
      return { messages: messages.set(messageId, { ...message, status }) };
    }),

  recordLanguageFailure: (callId: string) =>
    changeCall(callId, ({ languageFailureTimestamps }) => ({
      languageFailureTimestamps: withRecentFailure(languageFailureTimestamps),
    })),

  clearLanguageFailures: (callId: string) =>
    changeCall(callId, ({ footerAccessories }) => ({
      footerAccessories: footerAccessories.filter(({ id }) => !id.startsWith(LANGUAGE_FAILURE_PREFIX)),
      languageFailureTimestamps: [],
      pendingLanguageRetry: null,
    })),

  upsertParticipant: (callId: string, participant: CallParticipant) =>
    changeCall(callId, ({ participants }) => ({
      participants: participants.set(participant.phoneNumber, participant),
    })),

  removeParticipant: (callId: string, phoneNumber: string) =>
    changeCall(callId, ({ participants }) =>
      participants.has(phoneNumber) ? { participants: participants.delete(phoneNumber) } : undefined,
    ),

  setAudioDevices: (audioDevices: AudioDevice[], selectedAudioDevice?: AudioDevice) =>
    set({ audioDevices, selectedAudioDevice }),
  setSelectedAudioDevice: (selectedAudioDevice: AudioDevice) => set({ selectedAudioDevice }),

  /** The count of attempts goes on, so that one from before a reset never passes for a later one. */
  resetStore: () => set(({ callAttemptId }) => ({ ...initialState, callAttemptId })),
};

resetAtSignOut("calls", () => {
  callActions.advanceCallAttemptId();
  callActions.resetStore();
});
