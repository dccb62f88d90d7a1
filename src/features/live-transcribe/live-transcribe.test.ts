import { expect, test } from "vitest";
import {
  getLiveTranscribeOverlayBottomInset,
  isLiveTranscribeOverlayRoute,
} from "./floating-button/overlay-insets";
import { createShakeDetector } from "./shake/use-shake-listener";
import { formatTranscriptAsPlainText } from "./share-transcript";
import { toParagraphs } from "./transcript-view/paragraphs";

test("only firm changes of the phone's motion are shakes", () => {
  const isShake = createShakeDetector();
  const readings = [
    [0, 0],
    // 4 g in 100 ms is not enough, more is.
    [4, 0.1],
    [8.1, 0.2],
    [0, 0.25],
    [4.2, 0.35],
    [9, 0.35],
  ] as const;
  expect(readings.map(([x, timestamp]) => isShake({ x, y: 0, z: 0, timestamp }))).toEqual([
    false,
    false,
    true,
    false,
    true,
    false,
  ]);
});

test("running text joins sentences, and breaks once it is long", () => {
  const sentence = "A sentence of forty characters, or so it is.";
  const segments = Array.from({ length: 25 }, (_, index) => ({ id: `${index}`, text: ` ${sentence} ` }));
  expect(
    toParagraphs([
      { id: "a", text: "hello " },
      { id: "b", text: " " },
      { id: "c", text: "world" },
    ]),
  ).toEqual([{ id: "a", text: "hello world" }]);
  const paragraphs = toParagraphs(segments);
  expect(paragraphs).toHaveLength(3);
  expect(paragraphs.map(({ text }) => text).join(" ")).toBe(Array(25).fill(sentence).join(" "));
});

test("a shared transcript has a line for each sentence", () => {
  const segments = [{ text: " hello" }, { text: "  " }, { text: "how are you " }];
  expect(formatTranscriptAsPlainText(segments, { speakerLabel: "Speaker:" })).toBe(
    "Speaker: hello\nSpeaker: how are you",
  );
});

test("the tabs keep the floating button's room free", () => {
  const insets = [56, 0, null].map((buttonHeight) =>
    getLiveTranscribeOverlayBottomInset({ shouldReserveInset: true, buttonHeight }),
  );
  expect(insets).toEqual([92, 100, 100]);
  expect(getLiveTranscribeOverlayBottomInset({ shouldReserveInset: false, buttonHeight: 56 })).toBe(0);
  expect(["/recents", "/dialer", "/settings/profile"].map(isLiveTranscribeOverlayRoute)).toEqual([
    true,
    false,
    false,
  ]);
});
