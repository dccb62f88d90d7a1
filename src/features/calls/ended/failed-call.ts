import { CallError } from "#/src/platform/rtc/contract";
import { FAILURE_END_REASONS } from "../engine/constants";
import type { CallEntry } from "../engine/types";

export function shouldShowCallEndedFailedNotice({ callResult }: Pick<CallEntry, "callResult">): boolean {
  return callResult.error !== CallError.None || FAILURE_END_REASONS.has(callResult.endReason);
}
