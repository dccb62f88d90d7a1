// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import { toast } from "#/src/design-system/toast";
import { configureSharing } from "#/src/foundation/sharing";
import { CallEndReason, CallError, SipCallStatus } from "#/src/platform/rtc/contract";
import { useActiveCallEntry } from "../engine/selectors";
import { startCall } from "../engine/start-call";
import { callActions, useCallStore } from "../engine/store";
import type { CallEntry } from "../engine/types";
import { useCallEndedContext } from "./call-ended-context";
import { CallEndedProvider } from "./call-ended-provider";
import { logger } from "./logger";
import { callEndedPromotionActions, useCallEndedPromotionStore } from "./promotion-store";
import { endedCall, MAYA, parties, party, said, transcript } from "./testing";

vi.mock("../engine/start-call", () => ({ startCall: vi.fn(async () => {}) }));

const HISTORY = [{ phone_number: MAYA, calls: [{ call_sid: "call-1", duration: 0, accepted_duration: 0 }] }];

const ANSWERS = {
  "GET /users/me": { id: "casey", name: "Casey Jordan", service_type: "ip_cts" },
  "GET /calls/recent": HISTORY,
  "GET /calls/call-1": { usage_service_type_mismatch: null },
};

function Screen({ children }: { children: ReactNode }) {
  const entry = useActiveCallEntry();
  return entry && <CallEndedProvider activeEntry={entry}>{children}</CallEndedProvider>;
}

async function show({ answers, ...fields }: Partial<CallEntry> & { answers?: TestAnswers } = {}) {
  const backend = createTestBackend({ ...ANSWERS, ...answers });
  callActions.addCall("call-1", endedCall(fields));
  callActions.setActiveCallId("call-1");
  const { result } = renderHook(useCallEndedContext, {
    wrapper: ({ children }) => (
      <backend.wrapper>
        <Screen>{children}</Screen>
      </backend.wrapper>
    ),
  });
  await vi.waitFor(() => expect(result.current.accessories.isExclusiveReady).toBe(true));
  const recentCalls = () =>
    backend.queryClient
      .getQueriesData<typeof HISTORY>({})
      .map(([, data]) => data)
      .find(Array.isArray)?.[0]?.calls[0];
  return { screen: result, backend, recentCalls };
}

const warn = vi.spyOn(logger, "warn").mockImplementation(() => {});

beforeEach(() => {
  vi.clearAllMocks();
  callActions.resetStore();
  callEndedPromotionActions.reset();
  toast.dismiss();
});
afterEach(cleanup);

it("keeps the first offer, which its own mark would rule out", async () => {
  const { screen } = await show();
  expect(screen.current.accessories.exclusiveId).toBe("postCallFeedback");
  expect(useCallEndedPromotionStore.getState()).toMatchObject({
    postCallFeedbackModalLastShownAt: expect.any(Number),
    referralPromotionLastShownAt: null,
  });
});

it("takes away no offer while the call's record is asked for again", async () => {
  const answer = vi.fn((): unknown => refusal(400));
  const { screen, backend } = await show({ answers: { "GET /calls/call-1": answer } });
  answer.mockImplementation(() => new Promise(() => {}));
  act(() => void backend.queryClient.refetchQueries());
  await vi.waitFor(() => expect(answer).toHaveBeenCalledTimes(2));
  expect(screen.current.accessoryContext.serviceTypeSwitch.isReady).toBe(false);
  expect(screen.current.accessories).toMatchObject({
    exclusiveId: "postCallFeedback",
    isExclusiveReady: true,
  });
});

it("offers nothing later on a screen that had nothing to offer", async () => {
  const { screen } = await show({ elapsed: 60 });
  expect(screen.current.accessories.exclusiveId).toBeNull();
  act(() => callActions.updateCall("call-1", { elapsed: 600 }));
  expect(screen.current.activeEntry.elapsed).toBe(600);
  expect(screen.current.accessories.exclusiveId).toBeNull();
  expect(useCallEndedPromotionStore.getState().postCallFeedbackModalLastShownAt).toBeNull();
});

it("goes at once when dismissed, and the history learns how long the call was", async () => {
  const { screen, recentCalls } = await show({ elapsed: 95 });
  await act(async () => screen.current.handleDismissPress());
  expect(useCallStore.getState()).toMatchObject({ activeCallId: null, calls: { size: 0 } });
  await vi.waitFor(() => expect(recentCalls()).toMatchObject({ duration: 95, accepted_duration: 95 }));
});

it("leaves the history as it was when it can't be fetched", async () => {
  const answer = vi.fn(() => HISTORY as unknown);
  const { screen, recentCalls } = await show({ answers: { "GET /calls/recent": answer } });
  await vi.waitFor(() => expect(recentCalls()).toBeDefined());
  answer.mockImplementation(() => refusal(400));
  await act(async () => screen.current.handleDismissPress());
  await vi.waitFor(() => expect(warn).toHaveBeenCalledOnce());
  expect(recentCalls()).toMatchObject({ duration: 0 });
});

it("calls back in the ended call's place, where there is a number", async () => {
  const { screen } = await show();
  screen.current.handleCallBackPress();
  expect(startCall).toHaveBeenCalledExactlyOnceWith("relay", MAYA, "call-ended", {
    replaceActiveEndedCallId: "call-1",
    draft: "",
  });
  act(() => callActions.updateCall("call-1", { otherSideNumber: "" }));
  screen.current.handleCallBackPress();
  expect(startCall).toHaveBeenCalledOnce();
});

it.each([
  { reason: CallEndReason.Network, called: "911" },
  { reason: CallEndReason.User, called: MAYA },
])("calls $called back after a call that 911 had joined: $reason", async ({ reason, called }) => {
  const { screen } = await show({
    participants: parties(party(MAYA), party("911", { sipCallStatus: SipCallStatus.Active })),
    callResult: { callId: "call-1", error: CallError.None, endReason: reason },
  });
  screen.current.handleCallBackPress();
  expect(startCall).toHaveBeenCalledExactlyOnceWith("relay", called, "call-ended", expect.anything());
});

const fails = () => Promise.reject(new Error("disk full"));
const isWritten = async () => "file:///transcript.txt";

it.each([
  ["written", { writeShareFile: fails }],
  ["handed over", { writeShareFile: isWritten, shareFile: async () => ({ status: "failed" }) }],
])("tells the user when the transcript can't be %s", async (_, adapter) => {
  configureSharing({
    logger: { warn: vi.fn() } as never,
    analytics: { trackShareInitiated: vi.fn() },
    adapter: adapter as never,
  });
  const { screen } = await show({ messages: transcript(said("Hello")) });
  act(() => screen.current.handleSharePress());
  await vi.waitFor(() => expect(toast.getToasts()).toMatchObject([{ type: "error" }]));
});
