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

/** For components that show no captions: these come several times a second, and would render them again each time. */
export const useActiveCallWithoutWords = (): CallWithoutWords | null =>
  useCallStore(useShallow((state) => withoutWords(selectActiveCall(state))));

/** The calls on hold, by their ids. */
export const useHeldCalls = (): Readonly<Record<string, CallWithoutWords>> =>
  useCallStore(useShallow((state) => Object.fromEntries(selectHeldCalls(state))));
