import { bench, describe } from "vitest";
import { buildCallEntrySync } from "#/src/features/calls/engine/call-entry";
import { callActions } from "#/src/features/calls/engine/store";
import { CallKind, MessageKind, type SegmentMessage } from "#/src/features/calls/engine/types";

const ROUNDS = 100;

const caption = (line: number, text: string): SegmentMessage => ({
  kind: MessageKind.Segment,
  segmentId: `line-${line}`,
  text,
  sender: "+12125550142",
  createdAt: line,
  isFinal: false,
  trackId: "far",
});

/** A call in which that many lines have been spoken already. */
function callWithLines(count: number): string {
  const callId = `call-of-${count}`;
  callActions.addCall(
    callId,
    buildCallEntrySync({ otherSideNumber: "+12125550142", callKind: CallKind.Relay }),
  );
  for (let line = 0; line < count; line++) callActions.addMessage(callId, caption(line, "What was said."));
  return callId;
}

/** The last line grows word by word, as live captions do. It must cost the same after hours as after a minute. */
describe("a hundred spoken words in the call store", () => {
  for (const count of [100, 10_000]) {
    const callId = callWithLines(count);
    bench(`at line ${count}`, () => {
      for (let round = 0; round < ROUNDS; round++) {
        callActions.addMessage(callId, caption(count - 1, `What was said ${round}`));
      }
    });
  }
});

describe("a new line in the call store", () => {
  for (const count of [100, 10_000]) {
    const callId = callWithLines(count);
    let line = count;
    bench(
      `after ${count} lines`,
      () => {
        callActions.addMessage(callId, caption(line++, "What was said."));
      },
      { time: 0, iterations: 100, warmupTime: 0, warmupIterations: 20 },
    );
  }
});
