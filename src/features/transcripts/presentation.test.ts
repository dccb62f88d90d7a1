import { beforeEach, expect, it } from "vitest";
import type { CallMessageRow } from "#/src/db/schema";
import {
  buildCallTranscriptShareRows,
  buildLiveTranscriptShareRows,
  formatCallTitle,
  formatLtTitle,
  getCallSpeakerTitleColor,
  normalizeCallMessages,
  normalizeLiveMessages,
} from "./presentation";

const MAYA = "sip_+19175550142_x";
const CLINIC = "+12125550160";

let number = 0;
beforeEach(() => {
  number = 0;
});

const line = (userId: string, text: string | null, fields: Partial<CallMessageRow> = {}): CallMessageRow => ({
  uid: `line-${++number}`,
  callUid: "call",
  userId,
  text,
  createdAt: 1_700_000_000 + number,
  ...fields,
});

it.each([
  [{ title: " Lunch ", withNumber: "+1" }, " Lunch "],
  [{ title: "  ", withNumber: "+19175550142" }, "+19175550142"],
  [{ title: null, withNumber: "" }, "Unknown"],
])("a call saved as %j is titled %j", (row, title) => {
  expect(formatCallTitle(row)).toBe(title);
});

it("an unnamed live session has a name all the same", () => {
  expect(formatLtTitle({ title: " " })).toBe("Live Transcript");
});

it.each([
  ["", "blue"],
  ["abc", "pink"],
])("the speaker %j is %s", (identity, color) => {
  expect(getCallSpeakerTitleColor(identity)).toBe(color);
});

it("tells the user's own words and keys from what the others said", () => {
  const speakers = new Map([[MAYA, { label: "Maya", color: "pink" as const }]]);
  const messages = normalizeCallMessages(
    [line(MAYA, "Hi"), line("user_ann_2", "Hello"), line(MAYA, "12#", { dtmf: 1 }), line(CLINIC, null)],
    "ann",
    speakers,
  );
  expect(messages.map(({ side, text, speakerLabel }) => [side, text, speakerLabel])).toEqual([
    ["incoming", "Hi", "Maya"],
    ["outgoing", "Hello", undefined],
    ["outgoing", "12#", undefined],
    ["incoming", "", undefined],
  ]);
});

it("shares a call in its order, each line under its speaker's name", () => {
  const messages = [line(CLINIC, "second"), line("ann", "first", { createdAt: 1 }), line(MAYA, "  ")];
  const share = (localUserName?: string) =>
    buildCallTranscriptShareRows({
      localUserName,
      messages,
      speakerLabels: new Map(),
      title: "Clinic",
      userId: "ann",
    }).map(({ senderTitle, message }) => `${senderTitle}: ${message}`);
  expect(share(" Ann ")).toEqual(["Ann: first", "Clinic: second"]);
  expect(share()).toEqual(["You: first", "Clinic: second"]);
});

it("numbers the speakers of a room alike on the screen and in the file", () => {
  const said = (userId: string, text: string) => ({
    uid: `${userId}-${++number}`,
    sessionUid: "live",
    userId,
    text,
    createdAt: number,
  });
  const rows = [said("a", " "), said("b", "Hello"), said("c", "Hi"), said("b", "Bye")];
  expect(normalizeLiveMessages(rows).map(({ speakerLabel }) => speakerLabel)).toEqual([
    "Speaker 1",
    "Speaker 2",
    "Speaker 3",
    "Speaker 2",
  ]);
  expect(buildLiveTranscriptShareRows(rows).map(({ senderTitle }) => senderTitle)).toEqual([
    "Speaker 2",
    "Speaker 3",
    "Speaker 2",
  ]);
});
