import dayjs from "dayjs";
import { type ShareStatus, shareFile, writeShareFile } from "#/src/foundation/sharing";
import { toClock } from "#/src/foundation/times/clock";
import { MessageKind } from "./message-kind";

/** One line of a shared transcript. */
export interface TranscriptShareRow {
  date: Date;
  direction: "incoming" | "outgoing";
  message: string;
  senderTitle: string;
}

const isShareableTranscriptText = (text: unknown): text is string =>
  typeof text === "string" && text.trim() !== "";

/** For the messages of a call in memory, and for stored ones, which have no kind. */
export const isShareableTranscriptMessage = ({ kind, text }: { kind?: string; text?: unknown }): boolean =>
  kind !== MessageKind.System && isShareableTranscriptText(text);

/** The name without its ending, safe in any file system. */
const sanitizeTranscriptShareFileName = (name: string): string =>
  name
    .trim()
    .replace(/[^a-zA-Z0-9_-]+/g, "_")
    .replace(/^_+|_+$/g, "") || "transcript";

/** File systems refuse names of more than 255 bytes. */
const LONGEST_BASE_NAME = 100;

export const getTranscriptShareFileName = (prefix: string, title = ""): string =>
  `${prefix}_${sanitizeTranscriptShareFileName(title).slice(0, LONGEST_BASE_NAME)}.txt`;

const formatTranscriptShareText = (rows: readonly TranscriptShareRow[]): string =>
  rows
    .map(
      ({ date, senderTitle, message }) =>
        `[${dayjs(toClock(date.getTime())).format("YYYY-MM-DD HH:mm:ss")}] ${senderTitle}: ${message}`,
    )
    .join("\n");

/** Rejects when the file cannot be written. */
export async function shareTranscriptTextFile({
  context,
  fileName,
  rows,
  subject,
}: {
  context: string;
  fileName: string;
  rows: readonly TranscriptShareRow[];
  subject: string;
}): Promise<ShareStatus | "empty"> {
  if (rows.length === 0) return "empty";
  const path = await writeShareFile(fileName, formatTranscriptShareText(rows));
  return shareFile({ context, path, mimeType: "text/plain", subject });
}
