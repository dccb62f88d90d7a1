import type { RecentCall } from "#/src/api/types";

export interface ContactCallHistoryCall {
  id: string;
  direction: "incoming" | "outgoing" | "canceled";
  startedAt: string;
  missed: boolean;
  /** How long the two talked; absent for missed and canceled calls. */
  durationSeconds?: number;
  /** Whether this phone has saved a transcript of the call. */
  hasTranscript: boolean;
}

/** The transcript's id on this phone, by the call's sid. */
export type TranscriptIds = ReadonlyMap<string, string>;

function getCallDurationSeconds({ accepted_duration, duration }: RecentCall): number | undefined {
  return [accepted_duration, duration].find((seconds) => seconds && seconds > 0) ?? undefined;
}

function mapCallDirection(call: RecentCall): ContactCallHistoryCall["direction"] {
  if (call.direction === "inbound") return "incoming";
  return getCallDurationSeconds(call) === undefined ? "canceled" : "outgoing";
}

export const getCallSids = (calls: readonly RecentCall[]): string[] => [
  ...new Set(calls.map(({ call_sid }) => call_sid).filter(Boolean)),
];

export const buildContactCallHistoryCalls = (
  calls: readonly RecentCall[],
  transcripts: TranscriptIds,
): ContactCallHistoryCall[] =>
  calls.map((call) => ({
    id: call.call_sid,
    direction: mapCallDirection(call),
    startedAt: call.start_time,
    missed: call.missed_call ?? false,
    durationSeconds: call.missed_call ? undefined : getCallDurationSeconds(call),
    hasTranscript: transcripts.has(call.call_sid),
  }));
