import { expect, it } from "vitest";
import { OrderedMap } from "#/packages/core/ordered-map";
import type { RelayCallMessage, RelayCallParticipant } from "../contract";
import { settledLines } from "./announcements";
import { BLOCK_SIZE, blocksAround, blocksAtEnd } from "./blocks";
import { followsNewest } from "./follow-newest";
import { turnOf } from "./line-look";

const ADA = "+12125550101";
const BEN = "+12125550102";
const parties = {
  localUserId: "me",
  participants: {
    [ADA]: { displayName: " Ada ", titleColor: "blue" } as RelayCallParticipant,
  },
};

const line = (sender: string, changes: object = {}) =>
  ({
    kind: "segment",
    segmentId: "1",
    text: "Hello",
    sender,
    createdAt: 0,
    isFinal: true,
    trackId: "",
    ...changes,
  }) as RelayCallMessage;
const titled = { showSpeakerTitle: true };

it.each([
  ["a caption in a call of two", line(ADA), undefined, { look: "heard", opens: true }],
  [
    "a caption in a conference",
    line(ADA, titled),
    line(BEN, titled),
    { look: "heard", opens: true, speaker: "Ada", speakerColor: "blue" },
  ],
  ["the same speaker's next", line(ADA, titled), line(ADA, titled), { look: "heard", opens: false }],
  [
    "a speaker who isn't known",
    line(BEN, titled),
    line(ADA, titled),
    { look: "heard", opens: true, speaker: BEN },
  ],
  ["the user's own voice", line("me", titled), line(ADA), { look: "spoken", opens: true }],
  ["a typed message under the line's name", line("user_me", { kind: "chat" }), undefined, { look: "typed" }],
  ["another party's message", line(ADA, { kind: "chat" }), undefined, { look: "heard" }],
])("shows %s as what it is", (_, message, previous, expected) => {
  expect(turnOf(message, previous, parties)).toMatchObject(expected);
  if (!("speaker" in expected)) expect(turnOf(message, previous, parties).speaker).toBeUndefined();
});

it.each([
  ["words came", true, 500, { offset: 500, distanceToEnd: 300 }, true],
  ["the reader moved up", true, 500, { offset: 400, distanceToEnd: 100 }, false],
  ["the reader moved down, but not to the end", false, 400, { offset: 450, distanceToEnd: 50 }, false],
  ["the reader came back to the end", false, 400, { offset: 500, distanceToEnd: 3 }, true],
  ["lines went away and the end came nearer", true, 500, { offset: 300, distanceToEnd: 0 }, true],
])("after %s", (_, following, before, now, expected) => {
  expect(followsNewest(following, before, now)).toBe(expected);
});

it("draws as little of a long call as of a short one", () => {
  const drawnLines = (lines: number) => lines - blocksAtEnd(lines).oldest * BLOCK_SIZE;
  expect(drawnLines(10_000)).toBe(drawnLines(100 - 20));
  expect(blocksAtEnd(0).oldest).toBe(0);
});

it("puts lines away far from the reader, once they are measured, and adds older ones before the top", () => {
  const lines = 10 * BLOCK_SIZE;
  const measured = new Map([4, 5, 6, 7, 8, 9].map((block) => [block, 1000]));
  const drawn = { oldest: 4, putAway: new Map() };
  const around = (offset: number, heights = measured) =>
    blocksAround(drawn, lines, heights, { offset, height: 500 });

  expect(around(500)).toEqual({
    oldest: 3,
    putAway: new Map([
      [6, 1000],
      [7, 1000],
      [8, 1000],
    ]),
  });
  expect(around(5500)).toEqual({
    oldest: 4,
    putAway: new Map([
      [4, 1000],
      [5, 1000],
      [6, 1000],
      [7, 1000],
    ]),
  });
  expect(around(2500, new Map())).toBe(drawn);
});

it("announces what is final, and what was typed once it has been heard", () => {
  const lines = [
    line(ADA, { segmentId: "final" }),
    line("me", { segmentId: "own" }),
    line("user_me", { segmentId: "typed", kind: "chat", status: "processing" }),
    line("user_me", { segmentId: "spoken", kind: "chat", status: "completed" }),
    line("system", { segmentId: "note", kind: "system" }),
    line(ADA, { segmentId: "interim", isFinal: false }),
  ];
  const messages = OrderedMap.from(lines.map((each) => [each.segmentId, each] as const));
  expect(settledLines(messages, parties).map(({ segmentId }) => segmentId)).toEqual([
    "final",
    "spoken",
    "note",
  ]);
});
