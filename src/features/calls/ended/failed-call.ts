import { CallError } from "#/src/platform/rtc/contract";
import { FAILURE_END_REASONS } from "../engine/constants";
import { findHelpNumber } from "../engine/emergency-call";
import type { CallEntry } from "../engine/types";

export function shouldShowCallEndedFailedNotice({ callResult }: Pick<CallEntry, "callResult">): boolean {
  return callResult.error !== CallError.None || FAILURE_END_REASONS.has(callResult.endReason);
}

/** 911 comes first if it had been added to a call that was lost. */
export const getNumberToCallBack = (call: CallEntry): string =>
  (shouldShowCallEndedFailedNotice(call) && findHelpNumber(call)) || call.otherSideNumber;
