/*
 * Checks the session store through its actions, without a recogniser, and the module variable that
 * points to the open visit. Each test builds its own stores, but the visit is shared by the whole
 * file, so a test that enters one must leave it.
 */
import { expect, test } from "vitest";
import { appendDebugTranscriptionSegment, enterVisit } from "./open-visit";
import { createLiveTranscribeSessionStore } from "./session-store";

function createSession() {
  const store = createLiveTranscribeSessionStore();
  const { actions } = store.getState();
  const hear = (...results: [text: string, isFinal?: boolean][]) => {
    for (const [text, isFinal = false] of results) actions.handleTranscriptionSegment(text, isFinal);
  };
  // A full stop marks a final segment, so "again" without one is still open.
  const texts = () =>
    store.getState().transcription.map(({ text, isFinal }) => (isFinal ? `${text}.` : text));
  return { store, actions, hear, texts };
}

test("an utterance is revised in place until it is final, then the next begins", () => {
  const { store, hear, texts } = createSession();
  hear(["Come"], ["Come in"]);
  const [uid] = store.getState().transcription.map((segment) => segment.uid);
  // The empty final result after "Come in" finds no active segment and changes nothing; the one
  // after "The soup" closes it with its text kept.
  hear(["Come in", true], ["", true], ["The"], ["The soup"], ["", true], ["is ready", true]);
  expect(texts()).toEqual(["Come in.", "The soup.", "is ready."]);
  expect(store.getState().transcription[0]?.uid).toBe(uid);
  expect(store.getState().activeTranscriptionId).toBeNull();
});

test("what still comes of a cleared utterance is dropped", () => {
  const { store, actions, hear, texts } = createSession();
  hear(["A secret"]);
  actions.ignoreTranscriptionId(store.getState().transcription[0]?.uid ?? "");
  actions.clearTranscription();
  // The interim is dropped, and the final one also releases the ignored id, so "Hello" gets a
  // segment of its own.
  hear(["A secret nobody"], ["A secret nobody reads", true]);
  expect(texts()).toEqual([]);
  hear(["Hello"]);
  actions.finalizeTrailingInterim();
  hear(["again"]);
  expect(texts()).toEqual(["Hello.", "again"]);
});

test("typed text comes back after a clear, and only once", () => {
  const { store, actions } = createSession();
  actions.setTypedText("Two coffees");
  actions.clearUserInput();
  // With nothing typed, a second clear must not overwrite the stored text with an empty one.
  actions.clearUserInput();
  actions.undoClear();
  expect(store.getState().typedText).toBe("Two coffees");
  actions.setTypedText("Tea");
  actions.undoClear();
  expect(store.getState().typedText).toBe("Tea");
});

test("a sentence can be put into the open visit alone", () => {
  const [first, second] = [createSession(), createSession()];
  expect(appendDebugTranscriptionSegment("Nobody is there")).toBe(false);
  const leaveFirst = enterVisit(first.actions);
  const leaveSecond = enterVisit(second.actions);
  // Leaving the first visit late must not close the second.
  leaveFirst();
  expect(appendDebugTranscriptionSegment("Hello")).toBe(true);
  expect([first.texts(), second.texts()]).toEqual([[], ["Hello."]]);
  leaveSecond();
  expect(appendDebugTranscriptionSegment("Too late")).toBe(false);
});
