import { OrderedMap } from "#/packages/core/ordered-map";
import { CallEndReason, CallError, CallState } from "#/src/platform/rtc/contract";
import { getCachedUser } from "./cached-user";
import type { CallEntry } from "./types";

export type CallEntryFields = Partial<CallEntry> & Pick<CallEntry, "otherSideNumber" | "callKind">;

export const buildCallEntrySync = (fields: CallEntryFields): CallEntry => ({
  state: CallState.Connecting,
  direction: null,
  originScreen: null,
  attemptId: 0,
  callResult: { callId: "", error: CallError.None, endReason: CallEndReason.None },
  mute: false,
  micDisabled: false,
  ccEnabled: true,
  isOnHold: false,
  isReconnecting: false,
  hasShownCallScreen: false,
  messages: OrderedMap.empty(),
  partialMessagesCount: 0,
  lastDtmfMessageId: null,
  lastSegmentId: null,
  draft: "",
  introPromptDismissed: false,
  introAutoSendAttempted: false,
  participants: OrderedMap.empty(),
  languageOverride: null,
  pendingLanguageRetry: null,
  detectedLanguage: null,
  revertLanguage: null,
  uncertainCaptionsSince: null,
  languageFailureTimestamps: [],
  footerAccessories: [],
  elapsed: 0,
  userId: getCachedUser()?.id ?? null,
  ...fields,
});
