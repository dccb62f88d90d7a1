/*
 * Checks the text file made from a call's messages and the title given to a call. Sharing is
 * configured with a fake adapter, so the tests see the file's name and text without touching the
 * disk. The title matters to both parts, as it goes into the file's name and stands in for a party
 * without a name.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { configureSharing } from "#/src/foundation/sharing";
import { MessageKind } from "../engine/types";
import { getCallTitle } from "./call-title";
import { CLINIC, endedCall, MAYA, parties, party, said } from "./testing";
import { shareCallEndedTranscript } from "./transcript-share";

/**
 * Returns a path made from the name, so a test can check that the file written is the one shared.
 */
const writeShareFile = vi.fn(async (name: string, _text: string) => `file:///${name}`);
const shareFile = vi.fn(async () => ({ status: "completed" as const }));

beforeEach(() => {
  vi.clearAllMocks();
  configureSharing({
    logger: { warn: vi.fn() } as never,
    analytics: { trackShareInitiated: vi.fn() },
    adapter: { writeShareFile, shareFile } as never,
  });
});

/**
 * A time without a zone is read as local time, so the expected lines are the same on any machine.
 */
const at = (time: string) => new Date(`2026-03-07T${time}`).getTime();

/**
 * The defaults carry cases of their own: the names have spaces around them, which must not reach
 * the file, and the clinic has no name.
 */
const share = (changes: Partial<Parameters<typeof shareCallEndedTranscript>[0]>) =>
  shareCallEndedTranscript({
    callId: "call-1",
    callTitle: "Maya, Lakeside Clinic",
    localUserId: "casey",
    localUserName: " Casey Jordan ",
    messages: [],
    participants: parties(party(MAYA, { displayName: " Maya Torres " }), party(CLINIC)),
    ...changes,
  });

it("writes who said what in the order it was said", async () => {
  // The system message and the blank one must be left out. The chat message has an unknown sender
  // and is still put down to the local user.
  const status = await share({
    messages: [
      said("Call connected", { kind: MessageKind.System, createdAt: at("09:04:00") }),
      said("   ", { createdAt: at("09:04:30") }),
      said("Good morning.", { createdAt: at("09:05:00") }),
      said(" Lakeside Clinic. ", { sender: CLINIC, createdAt: at("09:05:02") }),
      said("Hi both", { kind: MessageKind.Chat, sender: "whoever", createdAt: at("09:05:02") }),
      // The phone's clock was set back.
      said("Hello?", { sender: "casey", createdAt: at("09:04:59") }),
    ],
  });
  expect(status).toBe("completed");
  // The order is that of the list, not of the clock: 09:04:59 stays last, after 09:05:02. The
  // unnamed clinic appears under the call's title, and its text keeps the spaces that the names
  // lose. In the file's name, the comma and space become a single underscore.
  expect(writeShareFile).toHaveBeenCalledExactlyOnceWith(
    "Mavu-Call_Maya_Lakeside_Clinic.txt",
    [
      "[2026-03-07 09:05:00] Maya Torres: Good morning.",
      "[2026-03-07 09:05:02] Maya, Lakeside Clinic:  Lakeside Clinic. ",
      "[2026-03-07 09:05:02] Casey Jordan: Hi both",
      "[2026-03-07 09:04:59] Casey Jordan: Hello?",
    ].join("\n"),
  );
  expect(shareFile).toHaveBeenCalledExactlyOnceWith({
    path: "file:///Mavu-Call_Maya_Lakeside_Clinic.txt",
    mimeType: "text/plain",
    subject: "Call Transcript",
  });
});

it("writes nothing when nothing was said", async () => {
  // A message of spaces counts as nothing said, so the result is "empty" and no file is made.
  expect(await share({ messages: [said(" ")] })).toBe("empty");
  expect(writeShareFile).not.toHaveBeenCalled();
});

// A title without any usable character falls back to "transcript", and an empty one to the call's
// id. In the last case the leading underscores, dots and slash are dropped and the inner slash
// becomes an underscore, so the name can't point to another folder.
it.each([
  ["Мая", "Mavu-Call_transcript.txt"],
  ["", "Mavu-Call_call-1.txt"],
  ["__../etc/passwd", "Mavu-Call_etc_passwd.txt"],
])("a call titled %j is shared as %s", async (callTitle, fileName) => {
  await share({ callTitle, messages: [said("Hi")] });
  expect(writeShareFile).toHaveBeenCalledWith(fileName, expect.any(String));
});

// Ordered by kind of source. The call's own display name wins over a party's, so "Mum" beats
// "Maya"; with no names the other side's number is used, and without a number a fixed text.
it.each([
  [
    "all names",
    {
      participants: parties(party(MAYA, { displayName: " Maya " }), party(CLINIC, { displayName: "Clinic" })),
    },
    "Maya, Clinic",
  ],
  [
    "the name that the phone gave",
    { displayName: "Mum", participants: parties(party(MAYA, { displayName: "Maya" })) },
    "Mum",
  ],
  ["the only party's name", { participants: parties(party(MAYA, { displayName: "Maya" })) }, "Maya"],
  ["the number", {}, MAYA],
  ["nobody", { otherSideNumber: "" }, "Unknown caller"],
])("a call is titled by %s", (_, fields, title) => {
  expect(getCallTitle(endedCall(fields))).toBe(title);
});
