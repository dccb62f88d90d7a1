import { CallError } from "#/src/platform/rtc/contract";
import { type CallEntry, FAILURE_END_REASONS } from "..";

export function shouldShowCallEndedFailedNotice({ callResult }: Pick<CallEntry, "callResult">): boolean {
  return callResult.error !== CallError.None || FAILURE_END_REASONS.has(callResult.endReason);
}
