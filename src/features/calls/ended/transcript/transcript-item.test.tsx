// @vitest-environment jsdom
import { cleanup, render } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { Bubble } from "#/src/design-system/bubble";
import { MessageKind, type TranscriptMessage } from "../../engine/types";
import { CLINIC, MAYA, parties, party, said } from "../testing";
import { TranscriptItem } from "./transcript-item";

afterEach(cleanup);

/** The texts of a row from top to bottom; the last one is the time. */
function textsOf(fields: Partial<TranscriptMessage>, showSpeakerTitles = true): (string | null)[] {
  const { container } = render(
    <TranscriptItem
      item={said("Hello", fields)}
      localUserId="casey"
      participants={parties(party(MAYA, { displayName: " Maya " }))}
      showSpeakerTitles={showSpeakerTitles}
    />,
  );
  return [...container.querySelectorAll('[dir="auto"]')].map((text) => text.textContent).slice(0, -1);
}

it.each<[string, Partial<TranscriptMessage>, string[]]>([
  ["a known speaker", { sender: MAYA }, ["Maya", "Hello"]],
  ["a speaker who isn't known", { sender: CLINIC }, [CLINIC, "Hello"]],
  ["the user", { sender: "casey" }, ["You: ", "Hello"]],
  [
    "what the user typed, whoever its sender is",
    { kind: MessageKind.Chat, sender: MAYA },
    ["You: ", "Hello"],
  ],
  ["what the line still reads out", { kind: MessageKind.Chat, status: "processing" }, ["You: ", "Hello"]],
  [
    "what the line may never get",
    { kind: MessageKind.Chat, status: "sending" },
    ["You: ", "Hello (may not have been heard)"],
  ],
  [
    "what came too late",
    { kind: MessageKind.Chat, status: "failed" },
    ["You: ", "Hello (may not have been heard)"],
  ],
  ["the keys pressed", { kind: MessageKind.Dtmf, sender: MAYA }, ["You: ", "Hello"]],
])("a call of several parties names %s", (_, fields, texts) => {
  expect(textsOf(fields)).toEqual(texts);
});

it("a call of two names nobody", () => {
  expect(textsOf({ sender: MAYA }, false)).toEqual(["Hello"]);
});

it("a bubble's parts need their bubble", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(() => render(<Bubble.Timestamp />)).toThrow("Must be used inside <Bubble>");
});
