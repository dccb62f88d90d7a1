import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { CallError } from "#/src/platform/rtc/contract";
import { buildCallEntrySync } from "./call-entry";
import { conciseLanguageName, handleLanguageChangeFailure } from "./language-failure";
import { callActions, useCallStore } from "./store";
import {
  CallFooterAccessoryId,
  CallKind,
  type CallStoreState,
  MessageKind,
  type SegmentMessage,
  type TranscriptMessage,
} from "./types";

const CALL = "call-1";

const entry = () => {
  const found = useCallStore.getState().calls.get(CALL);
  if (!found) throw new Error("The call has gone");
  return found;
};
const lines = () => [...entry().messages.values()].map(({ text }) => text);

const said = (segmentId: string, text: string, more: Partial<SegmentMessage> = {}): SegmentMessage => ({
  kind: MessageKind.Segment,
  segmentId,
  text,
  sender: "+12125550142",
  createdAt: 1000,
  isFinal: true,
  trackId: "far",
  ...more,
});

const digit = (text: string, createdAt: number, sender = "me"): TranscriptMessage => ({
  kind: MessageKind.Dtmf,
  segmentId: `digit-${text}`,
  text,
  sender,
  createdAt,
});

beforeEach(() => {
  callActions.resetStore();
  callActions.addCall(
    CALL,
    buildCallEntrySync({ otherSideNumber: "+12125550142", callKind: CallKind.Relay }),
  );
});
afterEach(() => vi.useRealTimers());

describe("a transcript", () => {
  it("writes a line word by word in its place", () => {
    callActions.addMessage(CALL, said("a", "How", { isFinal: false }));
    callActions.addMessage(CALL, said("b", "Fine"));
    expect(entry().partialMessagesCount).toBe(1);
    callActions.addMessage(CALL, said("a", "How are", { isFinal: false }));
    expect(entry().partialMessagesCount).toBe(1);
    callActions.addMessage(CALL, said("a", "How are you?"));
    expect(lines()).toEqual(["How are you?", "Fine"]);
    expect(entry()).toMatchObject({ partialMessagesCount: 0, lastSegmentId: "a" });
  });

  it("joins the digits typed in one go, behind what was said meanwhile", () => {
    callActions.addMessage(CALL, digit("1", 0));
    callActions.addMessage(CALL, digit("2", 2500));
    callActions.addMessage(CALL, said("a", "Your PIN, please"));
    callActions.addMessage(CALL, digit("3", 5000));
    expect(lines()).toEqual(["Your PIN, please", "123"]);
    callActions.addMessage(CALL, digit("4", 8500));
    callActions.addMessage(CALL, digit("5", 8600, "somebody else"));
    callActions.addMessage(CALL, digit("6", 8700, "somebody else"));
    expect(lines()).toEqual(["Your PIN, please", "123", "4", "56"]);
  });

  it("puts missed lines where they belong, under the note of the connection", () => {
    const connected: TranscriptMessage = {
      kind: MessageKind.System,
      type: "call_connected",
      segmentId: "call_connected",
      text: "Call connected",
      sender: "system",
      createdAt: 2000,
    };
    callActions.addMessage(CALL, connected);
    callActions.addMessage(CALL, said("c", "third", { createdAt: 5000 }));
    callActions.addMessages(CALL, [
      said("b", "second", { createdAt: 3000 }),
      said("a", "first", { createdAt: 1000 }),
    ]);
    expect(lines()).toEqual(["Call connected", "first", "second", "third"]);
  });

  it("drops what was heard in doubt, but not the user's own words", () => {
    callActions.updateCall(CALL, { uncertainCaptionsSince: 7 });
    callActions.addMessage(CALL, said("a", "before"));
    callActions.addMessage(CALL, said("b", "¿Qué?", { uncertainSince: 7, isFinal: false }));
    callActions.addMessage(CALL, said("c", "mine", { uncertainSince: 7, sender: "me" }));
    callActions.dropUncertainCaptions(CALL, "me");
    expect(lines()).toEqual(["before", "mine"]);
    expect(entry()).toMatchObject({ partialMessagesCount: 0, uncertainCaptionsSince: null });
  });
});

it("moves a call to its id on the line, and the screen with it", () => {
  callActions.setActiveCallId(CALL);
  callActions.addMessage(CALL, said("a", "Hello?"));
  callActions.replaceCallId(CALL, "native-1", { state: "ringing" });
  const { activeCallId, calls } = useCallStore.getState();
  expect(activeCallId).toBe("native-1");
  expect([...calls.keys()]).toEqual(["native-1"]);
  expect(calls.get("native-1")).toMatchObject({ state: "ringing", otherSideNumber: "+12125550142" });
  expect(calls.get("native-1")?.messages.size).toBe(1);
});

it("notifies nobody of a change to a call that has gone", () => {
  const before: CallStoreState = useCallStore.getState();
  callActions.updateCall("gone", { mute: true });
  callActions.addMessage("gone", said("a", "Hello?"));
  callActions.replaceCallId("gone", "native-1");
  callActions.markConnectedTime("gone");
  expect(useCallStore.getState()).toBe(before);
});

it("counts a technical failure on only when Call again meets it again", () => {
  const fail = (attemptId: number, code: CallError = CallError.AgentUnavailable) => {
    const attempt = { callKind: CallKind.Relay, otherSideNumber: "+12125550142", attemptId };
    callActions.setCallErrorScreenState({ ...attempt, originScreen: null, reason: { type: "code", code } });
    return useCallStore.getState().callErrorScreenState?.genericTechnicalFailureAttempts;
  };
  const retry = (attemptId: number, genericTechnicalFailureAttempts: number) =>
    callActions.setCallErrorRetryContext({
      callKind: CallKind.Relay,
      otherSideNumber: "+12125550142",
      attemptId,
      genericTechnicalFailureAttempts,
    });
  expect(fail(1)).toBe(1);
  retry(2, 1);
  expect(fail(2)).toBe(2);
  expect(fail(3)).toBe(1);
  retry(4, 1);
  expect(fail(5)).toBe(1);
  expect(fail(6, CallError.NetworkError)).toBeUndefined();
});

it("offers a language again, then gives up when it keeps failing", () => {
  vi.useFakeTimers();
  const fail = () => {
    handleLanguageChangeFailure({
      callId: CALL,
      targetLanguage: { id: "es-US", name: "Spanish (US)" },
      currentLanguageName: "English (US)",
    });
    return entry().footerAccessories.map(({ id, text }) => [id, text]);
  };
  const offer = [CallFooterAccessoryId.LanguageChangeFailed, "Couldn't switch to Spanish."];
  expect(fail()).toEqual([offer]);
  vi.advanceTimersByTime(31_000);
  expect(fail()).toEqual([offer]);
  expect(entry().pendingLanguageRetry?.id).toBe("es-US");
  vi.advanceTimersByTime(29_000);
  expect(fail()).toEqual([
    [CallFooterAccessoryId.LanguageChangeFailedFinal, "Couldn't switch. Continuing in English"],
  ]);
  expect(entry().pendingLanguageRetry).toBeNull();
  callActions.clearLanguageFailures(CALL);
  expect(entry()).toMatchObject({ footerAccessories: [], languageFailureTimestamps: [] });
  expect(conciseLanguageName("Chinese (Hong Kong) (Cantonese)")).toBe("Chinese (Hong Kong)");
});
