import { beforeEach, expect, it, vi } from "vitest";
import { toast } from "#/src/design-system/toast";
import {
  CallDirection,
  CallEndReason,
  CallError,
  CallState,
  ParticipantState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import { usePromotionsStore } from "#/src/services/contacts/promotions-store";
import { seedCallEntry } from "../engine/build-call-entry";
import { buildPendingOutgoingCallId } from "../engine/call-ids";
import { endCall } from "../engine/end-call";
import { callActions, useCallStore } from "../engine/store";
import { type CallEntry, CallKind } from "../engine/types";
import { installCallListeners } from "./call-listeners";
import { emit, hangUp, putCall, report, resetLine, rtc, say } from "./test-line";
import { persistEndedCall } from "./transcript-saving";

vi.mock("#/src/platform/rtc", async () => ({ MavuRtc: (await import("./test-line")).rtc }));
vi.mock("./transcript-saving", () => ({ persistEndedCall: vi.fn() }));

const { Initiating, Ringing, Connecting, Connected, Ended } = CallState;
const ANN = "+12125550123";
const BEN = "+13125550107";

const state = () => useCallStore.getState();
const entryOf = (callId: string) => state().calls.get(callId);
const transcriptOf = (callId: string) =>
  [...(entryOf(callId)?.messages.values() ?? [])].map(({ text }) => text);
const savedCalls = () => vi.mocked(persistEndedCall).mock.calls.map(([{ callId }]) => callId);

/** Puts the store into the state in which `startCall` waits for the line. */
function dial(number: string, fields: Partial<CallEntry> = {}): string {
  const attemptId = callActions.advanceCallAttemptId();
  const id = buildPendingOutgoingCallId(attemptId);
  const attempt = { otherSideNumber: number, callKind: CallKind.Demo, attemptId };
  callActions.addCall(
    id,
    seedCallEntry({ ...attempt, direction: CallDirection.Outgoing, state: Initiating, ...fields }),
  );
  callActions.setActiveCallId(id);
  return id;
}

function talkTo(callId: string, number = ANN): void {
  putCall(callId, number);
  report(callId, Initiating, Ringing, Connecting, Connected);
}

function takeSecondCall(callId: string): void {
  putCall(callId, BEN, { direction: CallDirection.Incoming, from: BEN });
  report(callId, Ringing);
  emit("onIncomingCallAnswered", callId);
  report(callId, Connecting, Connected);
}

beforeEach(() => {
  resetLine();
  callActions.resetStore();
  vi.mocked(persistEndedCall).mockClear();
  installCallListeners();
});

it("follows a dialled call under the line's own id, with all that the app knew of it", () => {
  const placeholder = dial(ANN);
  putCall("a", "(212) 555-0123");
  report("a", Ringing);
  expect(entryOf(placeholder)).toBeUndefined();
  expect(state().activeCallId).toBe("a");
  expect(entryOf("a")).toMatchObject({
    state: Ringing,
    callKind: CallKind.Demo,
    callResult: { callId: "a" },
  });

  report("a", Connecting, Connected, Connected);
  say("a", "Hi!");
  expect(transcriptOf("a")).toEqual(["Call connected", "Hi!"]);
});

it("takes over a placeholder by the id that the line gave, not by a number that looks alike", () => {
  const placeholder = dial(ANN, {
    callResult: { callId: "new", error: CallError.None, endReason: CallEndReason.None },
  });
  putCall("new", ANN);
  putCall("old", ANN);
  report("new", Ringing);
  report("old", Ended);
  expect(entryOf(placeholder)).toBeUndefined();
  expect([...state().calls.keys()]).toEqual(["new"]);
});

it("tells of the end of a call that the line has told nothing else of", () => {
  dial(ANN, { callResult: { callId: "lost", error: CallError.None, endReason: CallEndReason.None } });
  hangUp("lost", CallEndReason.Network);
  expect(state()).toMatchObject({ activeCallId: null, callErrorScreenState: { otherSideNumber: ANN } });
});

it("takes the first words heard for an answer", () => {
  putCall("a", ANN);
  report("a", Initiating, Ringing);
  say("a", "  ");
  expect(entryOf("a")?.state).toBe(Ringing);
  say("a", "Hello?");
  expect(entryOf("a")).toMatchObject({ state: Connected, startTime: expect.any(Number) });
  expect(transcriptOf("a")[0]).toBe("Call connected");
});

it.each([
  { end: "hung up by the user while it rang", states: [Ringing], reason: CallEndReason.User, stays: true },
  { end: "not answered", states: [Ringing], reason: CallEndReason.Timeout, stays: false },
  {
    end: "cut off in the middle",
    states: [Ringing, Connected],
    reason: CallEndReason.Network,
    stays: true,
  },
])("leaves the ended screen or the error screen after a call $end", ({ states, reason, stays }) => {
  putCall("a", ANN);
  report("a", ...states);
  hangUp("a", reason);
  // The line may report the same end twice.
  hangUp("a", CallEndReason.Error);
  expect(state().activeCallId).toBe(stays ? "a" : null);
  expect(transcriptOf("a").at(-1)).toBe(stays ? "Call ended" : undefined);
  expect(savedCalls()).toEqual(stays ? ["a"] : []);
  expect(state().callErrorScreenState?.reason).toEqual(
    stays ? undefined : { type: "endReason", endReason: reason },
  );
});

it("forgets a call that rang in vain, and never shows a call after its end", () => {
  putCall("in", BEN, { direction: CallDirection.Incoming });
  report("in", Ringing, Ended);
  expect(state()).toMatchObject({ activeCallId: null, calls: { size: 0 } });
  expect(savedCalls()).toEqual([]);
});

it("keeps a ringing phone from hiding the call being placed and the end of the last one", () => {
  putCall("out", ANN);
  report("out", Ringing);
  putCall("in", BEN, { direction: CallDirection.Incoming });
  report("in", Ringing);
  expect(state().activeCallId).toBe("out");
  report("out", Connected, Ended);
  report("in", Ringing);
  expect(state().activeCallId).toBe("out");

  emit("onIncomingCallAnswered", "in");
  expect([...state().calls.keys()]).toEqual(["in"]);
});

it("keeps on telling of a call that failed while somebody rings, until the user answers", () => {
  dial(ANN);
  emit("onCallSetupFailed", CallError.NetworkError);
  putCall("in", BEN, { direction: CallDirection.Incoming });
  report("in", Ringing);
  expect(state().callErrorScreenState).toMatchObject({ otherSideNumber: ANN });
  emit("onIncomingCallAnswered", "in");
  expect(state()).toMatchObject({ activeCallId: "in", callErrorScreenState: null });
});

it("hangs up the call being placed when another one is answered instead", () => {
  putCall("out", ANN);
  report("out", Ringing);
  putCall("in", BEN, { direction: CallDirection.Incoming });
  emit("onIncomingCallAnswered", "in");
  expect(rtc.endCall).toHaveBeenCalledWith("out");
  expect(state()).toMatchObject({ activeCallId: "in", calls: { size: 1 } });
});

it("lets only help take the place of help, even if another was answered before that was called", () => {
  const callIn = (callId: string, from: string) => {
    putCall(callId, from, { direction: CallDirection.Incoming, from });
    emit("onIncomingCallAnswered", callId);
  };
  const placed = dial("911");
  callIn("told late", BEN);
  putCall("connected late", BEN, { direction: CallDirection.Incoming, from: BEN });
  report("connected late", Connected);
  expect(rtc.endCall.mock.calls).toEqual([["told late"], ["connected late"]]);
  expect(state().activeCallId).toBe(placed);
  callIn("back", "911");
  expect(state().activeCallId).toBe("back");
});

it("does not bring back a call that the user hung up before the line took it", async () => {
  dial(ANN, { callResult: { callId: "dropped", error: CallError.None, endReason: CallEndReason.None } });
  putCall("dropped", ANN);
  const ended = endCall();
  report("dropped", Ringing, Connecting);
  expect(state().activeCallId).toBeNull();
  await ended;
  expect(rtc.endCall).toHaveBeenCalledWith("dropped");
});

it("takes a call for over once the user has hung up, whatever the line still tells of it", () => {
  const ringAndHangUp = (callId: string) => {
    putCall(callId, ANN);
    report(callId, Initiating, Ringing);
    void endCall();
  };
  ringAndHangUp("first");
  hangUp("first", CallEndReason.Network);
  expect(state()).toMatchObject({ activeCallId: "first", callErrorScreenState: null });

  ringAndHangUp("second");
  const next = dial(ANN);
  report("second", Connecting, Connected);
  expect(state().activeCallId).toBe(next);
});

it("holds the first call while a second one is spoken to, swaps them, and goes back at the end", () => {
  talkTo("a");
  takeSecondCall("b");
  expect(state()).toMatchObject({ activeCallId: "b", pendingIncomingCallId: null });
  expect([entryOf("a")?.isOnHold, entryOf("b")?.isOnHold]).toEqual([true, false]);
  expect(transcriptOf("b")).toEqual(["Call connected"]);

  emit("onCallHoldChanged", "b", true);
  emit("onCallHoldChanged", "a", false);
  expect(state().activeCallId).toBe("a");
  expect([entryOf("a")?.isOnHold, entryOf("b")?.isOnHold]).toEqual([false, true]);

  hangUp("a");
  expect(rtc.resumeCall).toHaveBeenCalledExactlyOnceWith("b");
  expect(state()).toMatchObject({ activeCallId: "b", calls: { size: 1 } });
  expect(entryOf("b")?.isOnHold).toBe(false);
  expect(savedCalls()).toEqual(["a"]);
});

it.each([
  ["", false],
  [" while another is on hold", true],
])("goes back to the call when a further caller is gone before they were spoken to%s", (_what, hasHeld) => {
  if (hasHeld) talkTo("held");
  if (hasHeld) takeSecondCall("a");
  else talkTo("a");
  putCall("b", BEN, { direction: CallDirection.Incoming, from: BEN });
  report("b", Ringing);
  emit("onIncomingCallAnswered", "b");
  report("b", Connecting, Ended);
  expect(rtc.resumeCall).toHaveBeenCalledExactlyOnceWith("a");
});

it("goes on with a call that was on hold alone", () => {
  const isCallOnHold = vi.spyOn(rtc, "isCallOnHold").mockReturnValue(false);
  talkTo("a");
  for (const onHold of [true, false]) {
    emit("onCallHoldChanged", "a", onHold);
    expect(entryOf("a")?.isOnHold).toBe(onHold);
  }
  isCallOnHold.mockRestore();
});

it("knows who has joined or left a call while it was on hold", async () => {
  const party = (phoneNumber: string, sipCallStatus: SipCallStatus) => ({
    identity: `sip_${phoneNumber}`,
    phoneNumber,
    state: ParticipantState.Active,
    sipCallStatus,
  });
  const friend = "+19175550142";
  const tellOfFriend = (status: SipCallStatus) =>
    emit("onParticipantsChange", "a", [party(ANN, SipCallStatus.Active), party(friend, status)]);
  const statusOfFriend = () => entryOf("a")?.participants.get(friend)?.sipCallStatus;
  talkTo("a");
  tellOfFriend(SipCallStatus.Ringing);
  takeSecondCall("b");
  tellOfFriend(SipCallStatus.Active);
  await vi.waitFor(() => expect(statusOfFriend()).toBe(SipCallStatus.Active));
  tellOfFriend(SipCallStatus.Hangup);
  await vi.waitFor(() => expect(statusOfFriend()).toBe(SipCallStatus.Hangup));
});

it.each([
  ["whom the user talks to", "b", "a"],
  ["who waits on hold", "a", "b"],
])("tells when one of two hangs up: %s", (_who, gone, left) => {
  const lost = vi.spyOn(toast, "error").mockClear().mockReturnValue("toast");
  const who = { a: "(212) 555-0123", b: "(312) 555-0107" }[gone];
  for (const reason of [CallEndReason.User, CallEndReason.None, CallEndReason.Network]) {
    callActions.resetStore();
    talkTo("a");
    takeSecondCall("b");
    hangUp(gone, reason);
    expect(state().activeCallId).toBe(left);
    expect(transcriptOf(left).slice(1)).toEqual(reason === CallEndReason.None ? [`${who} hung up`] : []);
  }
  expect(lost.mock.calls).toEqual([[`The call with ${who} was lost`]]);
});

it("shows a call as still on hold when it could not be fetched back", async () => {
  talkTo("a");
  takeSecondCall("b");
  rtc.resumeCall.mockRejectedValue(new Error("no connection"));
  hangUp("b");
  await vi.waitFor(() => expect(entryOf("a")?.isOnHold).toBe(true));
  expect(state().activeCallId).toBe("a");
});

it("forgets a second caller who gives up after the first call has ended", () => {
  talkTo("a");
  putCall("b", BEN, { direction: CallDirection.Incoming });
  report("b", Ringing);
  expect(state().pendingIncomingCallId).toBe("b");
  hangUp("a");
  hangUp("b");
  expect(state()).toMatchObject({ activeCallId: "a", pendingIncomingCallId: null, calls: { size: 1 } });
});

it("saves a call that ends on hold and leaves the active one alone", () => {
  talkTo("a");
  takeSecondCall("b");
  hangUp("a");
  expect(savedCalls()).toEqual(["a"]);
  expect(state()).toMatchObject({ activeCallId: "b", calls: { size: 1 } });
  expect(rtc.resumeCall).not.toHaveBeenCalled();
});

it("gives up the attempt that the line could not set up", () => {
  dial(ANN, { callKind: CallKind.Relay, originScreen: "contact-detail" });
  const { callAttemptId } = state();
  emit("onCallSetupFailed", CallError.NetworkError);
  expect(state()).toMatchObject({
    activeCallId: null,
    callAttemptId: callAttemptId + 1,
    callErrorScreenState: {
      otherSideNumber: ANN,
      attemptId: callAttemptId,
      reason: { type: "code", code: CallError.NetworkError },
    },
  });
  expect(usePromotionsStore.getState().contacts.callFailedPromotionVisible).toBe(true);
});
