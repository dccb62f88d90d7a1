import { t } from "@lingui/core/macro";
import dayjs from "dayjs";
import type { CallMessageRow, CallRow, LtMessageRow, LtSessionRow } from "#/src/db/schema";
import { getParticipantTitleColor, getTranscriptionSenderId } from "#/src/features/calls";
import { toClock } from "#/src/foundation/times/clock";
import { doesPhoneCount24Hours, formatPreferredTime } from "#/src/foundation/times/time-labels";
import { isShareableTranscriptMessage, type TranscriptShareRow } from "#/src/services/transcripts/share-text";
import type { SpeakerColor, TranscriptDetailMessage } from "./detail-view/contract";

const isWritten = (text: string | null | undefined): text is string => Boolean(text?.trim());

const toDate = (seconds: number) => new Date(seconds * 1000);

export function formatCallTitle({ title, withNumber }: Pick<CallRow, "title" | "withNumber">): string {
  if (isWritten(title)) return title;
  return isWritten(withNumber) ? withNumber : t`Unknown`;
}

export const formatLtTitle = ({ title }: Pick<LtSessionRow, "title">): string =>
  isWritten(title) ? title : t`Live Transcript`;

/** The time of day. */
const timestampLabel = (seconds: number, locale?: string): string =>
  formatPreferredTime(toDate(seconds), locale);

export const formatLtSubtext = (createdAt: number, locale?: string): string =>
  `${dayjs(toClock(createdAt * 1000)).format("MM/DD/YYYY")}, ${timestampLabel(createdAt, locale)}`;

/** A call is told by its start; how long it took isn't part of the line. */
export const formatCallSubtext = (startTime: number, _endTime?: number | null, locale?: string): string =>
  formatLtSubtext(startTime, locale);

/** The colour that the speaker had in the call. */
export const getCallSpeakerTitleColor: (identity: string) => SpeakerColor = getParticipantTitleColor;

interface CallSpeakerLabel {
  label: string;
  color: SpeakerColor;
}

/** By the stored sender; only for the other parties, not for the user. */
export type CallSpeakerLabels = ReadonlyMap<string, CallSpeakerLabel>;

export const isKeypadMessage = ({ dtmf }: CallMessageRow): boolean => dtmf === 1;

/** Asks the same thing once: a long transcript has thousands of lines of few speakers, many in one minute. */
function remembering<Question, Answer>(answer: (question: Question) => Answer) {
  const known = new Map<Question, Answer>();
  return (question: Question): Answer => {
    if (!known.has(question)) known.set(question, answer(question));
    return known.get(question) as Answer;
  };
}

const createTimeLabels = () => {
  const is24Hour = doesPhoneCount24Hours();
  const labelOf = remembering((minute: number) =>
    formatPreferredTime(toDate(minute * 60), undefined, is24Hour),
  );
  return (seconds: number) => labelOf(Math.floor(seconds / 60));
};

function createSides(userId: string | undefined) {
  const isOwn = remembering((sender: string) => getTranscriptionSenderId(sender) === userId);
  return (row: CallMessageRow): TranscriptDetailMessage["side"] =>
    isKeypadMessage(row) || isOwn(row.userId) ? "outgoing" : "incoming";
}

export function normalizeCallMessages(
  rows: readonly CallMessageRow[],
  userId: string | undefined,
  speakerLabels: CallSpeakerLabels,
): TranscriptDetailMessage[] {
  const sideOf = createSides(userId);
  const timeOf = createTimeLabels();
  return rows.map((row) => {
    const speaker = isKeypadMessage(row) ? undefined : speakerLabels.get(row.userId);
    return {
      id: row.uid,
      text: row.text ?? "",
      timestamp: timeOf(row.createdAt),
      side: sideOf(row),
      speakerLabel: speaker?.label,
      speakerColor: speaker?.color,
    };
  });
}

/** Numbers the speakers in the order in which they first speak. */
function createSpeakerNumbering(): (identity: string) => string {
  const labels = new Map<string, string>();
  return (identity) => {
    const speakerNumber = labels.size + 1;
    const label = labels.get(identity) ?? t`Speaker ${speakerNumber}`;
    labels.set(identity, label);
    return label;
  };
}

export function normalizeLiveMessages(rows: readonly LtMessageRow[]): TranscriptDetailMessage[] {
  const labelOf = createSpeakerNumbering();
  const timeOf = createTimeLabels();
  return rows.map(({ uid, text, userId, createdAt }) => ({
    id: uid,
    text,
    timestamp: timeOf(createdAt),
    side: "incoming",
    speakerLabel: labelOf(userId),
  }));
}

const inOrder = <Row extends { createdAt: number }>(rows: readonly Row[]): Row[] =>
  [...rows].sort((a, b) => a.createdAt - b.createdAt);

interface SharedCall {
  localUserName: string | undefined;
  messages: readonly CallMessageRow[];
  speakerLabels: CallSpeakerLabels;
  title: string;
  userId: string | undefined;
}

export function buildCallTranscriptShareRows({
  localUserName,
  messages,
  speakerLabels,
  title,
  userId,
}: SharedCall): TranscriptShareRow[] {
  const sideOf = createSides(userId);
  return inOrder(messages.filter(isShareableTranscriptMessage)).map((row) => {
    const direction = sideOf(row);
    return {
      date: toDate(row.createdAt),
      direction,
      message: row.text ?? "",
      senderTitle:
        direction === "outgoing"
          ? localUserName?.trim() || "You"
          : (speakerLabels.get(row.userId)?.label ?? title),
    };
  });
}

export function buildLiveTranscriptShareRows(rows: readonly LtMessageRow[]): TranscriptShareRow[] {
  const labelOf = createSpeakerNumbering();
  return inOrder(rows)
    .map((row) => ({ row, senderTitle: labelOf(row.userId) }))
    .filter(({ row }) => isShareableTranscriptMessage(row))
    .map(({ row, senderTitle }) => ({
      date: toDate(row.createdAt),
      direction: "incoming",
      message: row.text,
      senderTitle,
    }));
}
