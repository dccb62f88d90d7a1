import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { getJwt } from "#/src/api/jwt-cache";
import { createTestBackend } from "#/src/api/testing";
import { toast } from "#/src/design-system/toast";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import { MavuContactsModule } from "#/src/platform/contacts";
import { MavuRtc } from "#/src/platform/rtc";
import {
  CallDirection,
  CallEndReason,
  CallError,
  type CallResult,
  CallState,
  type NativeCall,
} from "#/src/platform/rtc/contract";
import { usePromotionsStore } from "#/src/services/contacts/promotions-store";
import { callAgain } from "../overlay/call-error-context";
import { isAbandonedCall } from "./abandoned-calls";
import { seedCallEntry } from "./build-call-entry";
import { endCall, handleLostCalls } from "./end-call";
import { startCall } from "./start-call";
import { callActions, useCallStore } from "./store";
import { type CallEntry, type CallErrorScreenState, CallKind } from "./types";
import { validateCall } from "./validate-call";

vi.mock("./validate-call", () => ({ validateCall: vi.fn() }));
vi.mock("#/src/api/jwt-cache", async (original) => ({
  ...(await original<object>()),
  getJwt: vi.fn(),
}));

const ANN = "+12125550123";

const state = () => useCallStore.getState();
const shown = () => state().calls.get(state().activeCallId ?? "");
const texts = (entry?: CallEntry) => [...(entry?.messages.values() ?? [])].map(({ text }) => text);

const result = (callId: string, error: CallError = CallError.None): CallResult => ({
  callId,
  error,
  endReason: CallEndReason.None,
});

const nativeCall = (callId: string, callState: CallState = CallState.Ringing): NativeCall => ({
  callId,
  state: callState,
  direction: CallDirection.Outgoing,
  otherSideNumber: ANN,
});

/** Lets the test decide when and how the line answers `startCall`. */
function lineToAnswer() {
  const answers: ((answer: CallResult) => void)[] = [];
  const start = vi
    .spyOn(MavuRtc, "startCall")
    .mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const asked = (times: number) => vi.waitFor(() => expect(start).toHaveBeenCalledTimes(times));
  return { answers, start, asked };
}

const putCall = (callId: string, fields: Partial<CallEntry> = {}) => {
  callActions.addCall(
    callId,
    seedCallEntry({ otherSideNumber: ANN, callKind: CallKind.Relay, state: CallState.Connected, ...fields }),
  );
  callActions.setActiveCallId(callId);
};

beforeEach(() => {
  createTestBackend({ "GET /content/service-providers": { service_providers: [] } });
  callActions.resetStore();
  vi.mocked(validateCall).mockReset().mockResolvedValue();
  vi.mocked(getJwt).mockReset().mockResolvedValue("token");
  vi.spyOn(MavuRtc, "endCall").mockImplementation(async (callId) => result(callId));
  vi.spyOn(MavuRtc, "getCall").mockImplementation((callId) => nativeCall(callId));
  vi.spyOn(toast, "error").mockReturnValue("toast");
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe("starting a call", () => {
  it("shows the call before the line answers, and who is called once that is known", async () => {
    const { answers, start, asked } = lineToAnswer();
    const contact = { id: "1", displayName: "Ann Lee", phoneNumbers: [ANN] };
    vi.spyOn(MavuContactsModule, "lookupByPhone").mockResolvedValue(contact);
    const started = startCall(CallKind.Relay, "(212) 555-0123", "dialer");
    await asked(1);
    expect(start).toHaveBeenCalledWith("token", ANN, expect.anything());
    expect(state().activeCallId).toMatch(/^pending-outgoing-\d+$/);
    expect(shown()).toMatchObject({
      state: CallState.Initiating,
      direction: CallDirection.Outgoing,
      originScreen: "dialer",
      hasShownCallScreen: true,
    });
    callActions.replaceCallId(state().activeCallId ?? "", "a");
    answers[0]?.(result("a"));
    await started;
    await vi.waitFor(() => expect(shown()?.participants.get(ANN)?.displayName).toBe("Ann Lee"));
    expect(state()).toMatchObject({ activeCallId: "a", pendingOutgoingCallContext: null });
  });

  it("joins the entry that the line's report has made first", async () => {
    const { answers, asked } = lineToAnswer();
    const started = startCall(CallKind.Demo, ANN, "recents");
    await asked(1);
    callActions.addCall(
      "a",
      seedCallEntry({ otherSideNumber: "2125550123", callKind: CallKind.Relay, state: CallState.Ringing }),
    );
    answers[0]?.(result("a"));
    await started;
    expect([...state().calls.keys()]).toEqual(["a"]);
    expect(state().activeCallId).toBe("a");
    expect(shown()).toMatchObject({
      state: CallState.Ringing,
      callKind: CallKind.Demo,
      otherSideNumber: ANN,
    });
  });

  it("is refused during a call, but not by one that the line doesn't know any more", async () => {
    const { start, asked, answers } = lineToAnswer();
    putCall("live");
    await startCall(CallKind.Relay, ANN);
    expect(start).not.toHaveBeenCalled();
    expect(state().activeCallId).toBe("live");

    vi.mocked(MavuRtc.getCall).mockReturnValue(null);
    const started = startCall(CallKind.Relay, ANN);
    await asked(1);
    answers[0]?.(result("a"));
    await started;
    expect(state().calls.has("live")).toBe(false);
    expect(shown()?.callResult.callId).toBe("a");
  });

  it("takes the place of an ended call at the first or second try; what is typed isn't lost", async () => {
    const { answers, asked } = lineToAnswer();
    putCall("ended", { state: CallState.Ended });
    const callBack = { replaceActiveEndedCallId: "ended", draft: "Where do we" };
    const refused = startCall(CallKind.Relay, ANN, "call-ended", callBack);
    await asked(1);
    expect(shown()?.draft).toBe("Where do we");
    callActions.updateCall(state().activeCallId ?? "", { draft: "Where do we meet?" });
    answers[0]?.(result("", CallError.RateLimited));
    await refused;
    expect(state().activeCallId).toBe("ended");
    const failed = state().callErrorScreenState as CallErrorScreenState;
    expect(failed).toMatchObject({
      reason: { type: "code", code: CallError.RateLimited },
      draft: "Where do we meet?",
    });

    const taken = callAgain(failed);
    await asked(2);
    answers[1]?.(result("b"));
    await taken;
    expect(state().calls.has("ended")).toBe(false);
    expect(shown()?.callResult.callId).toBe("b");
  });

  it("lets only the newest attempt through", async () => {
    const { asked, answers, start } = lineToAnswer();
    let allow = () => {};
    vi.mocked(validateCall).mockReturnValueOnce(
      new Promise((resolve) => {
        allow = resolve;
      }),
    );
    const first = startCall(CallKind.Relay, "+13125550107");
    const second = startCall(CallKind.Relay, ANN);
    await asked(1);
    allow();
    await first;
    answers[0]?.(result("b"));
    await second;
    expect(start).toHaveBeenCalledOnce();
    expect(shown()?.otherSideNumber).toBe(ANN);
  });

  it("tells of a failure without a reaction of its own once, unless the user calls again", async () => {
    vi.useFakeTimers();
    const start = vi.spyOn(MavuRtc, "startCall").mockRejectedValue(new Error("no line"));
    await startCall(CallKind.Relay, ANN);
    expect(state().activeCallId).toBeNull();
    await vi.advanceTimersByTimeAsync(500);
    expect(toast.error).toHaveBeenCalledOnce();
    await startCall(CallKind.Relay, ANN);
    start.mockResolvedValue(result("a"));
    await startCall(CallKind.Relay, ANN);
    await vi.advanceTimersByTimeAsync(500);
    expect(toast.error).toHaveBeenCalledOnce();
  });

  it("leaves the line only what is left of ten seconds when the token came late", async () => {
    vi.useFakeTimers();
    const { start, answers } = lineToAnswer();
    vi.mocked(getJwt).mockReturnValue(new Promise((resolve) => setTimeout(resolve, 7000, "token")));
    const started = startCall(CallKind.Relay, ANN);
    await vi.advanceTimersByTimeAsync(7000);
    expect(start).toHaveBeenCalledWith("token", ANN, expect.objectContaining({ withinMs: 3000 }));
    answers[0]?.(result("a"));
    await started;
  });

  it("remembers for the contacts tab that a contact couldn't be called", async () => {
    const isPromoted = () => usePromotionsStore.getState().contacts.callFailedPromotionVisible;
    const start = vi.spyOn(MavuRtc, "startCall").mockResolvedValue(result("", CallError.PhoneNumberRejected));
    await startCall(CallKind.Relay, ANN, "contact-detail");
    expect(isPromoted()).toBe(true);
    start.mockResolvedValue(result("a"));
    await startCall(CallKind.Relay, ANN, "dialer");
    expect(isPromoted()).toBe(false);
  });
});

describe("hanging up", () => {
  it("ends a call that the line hasn't named yet, and keeps it away", async () => {
    const { answers, asked } = lineToAnswer();
    const started = startCall(CallKind.Relay, ANN);
    await asked(1);
    await endCall();
    expect(state()).toMatchObject({ activeCallId: null });
    expect(MavuRtc.endCall).toHaveBeenLastCalledWith("");
    expect(isAbandonedCall(nativeCall("a"))).toBe(true);
    answers[0]?.(result("a"));
    await started;
    expect(MavuRtc.endCall).toHaveBeenLastCalledWith("a");
    expect(isAbandonedCall(nativeCall("a"))).toBe(true);
    expect(isAbandonedCall(nativeCall("b"))).toBe(false);
    expect(state().calls.size).toBe(0);
  });

  it("calls nobody when it comes before the line could be asked", async () => {
    const { start } = lineToAnswer();
    let giveToken = (_token: string) => {};
    vi.mocked(getJwt).mockReturnValue(new Promise((resolve) => (giveToken = resolve)));
    const started = startCall(CallKind.Relay, ANN);
    await vi.waitFor(() => expect(shown()?.state).toBe(CallState.Initiating));
    await endCall();
    giveToken("token");
    await started;
    expect(start).not.toHaveBeenCalled();
    expect(state()).toMatchObject({ activeCallId: null, callErrorScreenState: null });
  });

  it("shows the end at once, unless another call waits on hold", async () => {
    vi.mocked(MavuRtc.endCall).mockReturnValue(new Promise(() => {}));
    putCall("a");
    void endCall();
    expect(shown()).toMatchObject({
      isEnding: true,
      callResult: { callId: "a", endReason: CallEndReason.User },
    });
    expect(texts(shown())).toEqual(["Call ended"]);

    putCall("held", { isOnHold: true });
    putCall("b");
    void endCall();
    expect(shown()?.isEnding).toBeUndefined();
  });

  it.each([
    ["couldn't end, and asks again", nativeCall("a"), 2],
    ["has forgotten", null, 1],
  ])("finishes a call that the line %s", async (_, known, requests) => {
    vi.useFakeTimers();
    // The line forgets the call when the user closes the screen of its end.
    const finish = vi.fn(() => void vi.mocked(MavuRtc.getCall).mockReturnValue(null));
    handleLostCalls(finish);
    vi.mocked(MavuRtc.endCall).mockClear().mockResolvedValue(result("a", CallError.NetworkError));
    vi.mocked(MavuRtc.getCall).mockReturnValue(known);
    putCall("a");
    await endCall();
    expect(finish).toHaveBeenCalledWith("a");
    expect(texts(shown())).toEqual(["Call ended"]);
    expect(isAbandonedCall(nativeCall("a"))).toBe(true);
    await vi.advanceTimersByTimeAsync(5000);
    expect(MavuRtc.endCall).toHaveBeenCalledTimes(requests);
    expect(toast.error).not.toHaveBeenCalled();
  });

  it("leaves nothing of a call to the next user", async () => {
    const { answers, asked } = lineToAnswer();
    putCall("a", { state: CallState.Ended });
    const started = startCall(CallKind.Relay, ANN, "call-ended", { replaceActiveEndedCallId: "a" });
    await asked(1);
    for (const { name, reset } of getSignOutResets()) if (name === "calls") reset();
    answers[0]?.(result("b"));
    await started;
    expect(state()).toMatchObject({ activeCallId: null, callErrorScreenState: null });
    expect(state().calls.size).toBe(0);
    expect(MavuRtc.endCall).toHaveBeenCalledWith("b");
  });
});
