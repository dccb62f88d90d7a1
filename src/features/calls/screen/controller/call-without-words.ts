import { useShallow } from "zustand/react/shallow";
import { selectActiveCall, selectHeldCalls } from "../../engine/selectors";
import { useCallStore } from "../../engine/store";
import type { CallEntry } from "../../engine/types";

/** All of a call that stays the same while somebody speaks or types. */
export type CallWithoutWords = Omit<
  CallEntry,
  "messages" | "partialMessagesCount" | "lastSegmentId" | "lastDtmfMessageId" | "draft"
>;

function withoutWords(entry: CallEntry | null | undefined): CallWithoutWords | null {
  if (!entry) return null;
  const { messages, partialMessagesCount, lastSegmentId, lastDtmfMessageId, draft, ...call } = entry;
  return call;
}

/** Captions come several times a second: whoever doesn't show them shouldn't be drawn anew for them. */
export const useActiveCallWithoutWords = (): CallWithoutWords | null =>
  useCallStore(useShallow((state) => withoutWords(selectActiveCall(state))));

/** By their ids. Nobody speaks in them. */
export const useHeldCalls = (): Readonly<Record<string, CallWithoutWords>> =>
  useCallStore(useShallow((state) => Object.fromEntries(selectHeldCalls(state))));
