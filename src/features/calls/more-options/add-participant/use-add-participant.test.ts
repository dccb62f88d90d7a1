// @vitest-environment jsdom
import { cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { toast } from "#/src/design-system/toast";
import { MavuRtc } from "#/src/platform/rtc";
import {
  CallDirection,
  CallEndReason,
  CallError,
  CallState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import { seedCallEntry } from "../../engine/build-call-entry";
import { buildPendingOutgoingCallId } from "../../engine/call-ids";
import { startCall } from "../../engine/start-call";
import { callActions, useCallStore } from "../../engine/store";
import { CallKind } from "../../engine/types";
import { useAddParticipant } from "./use-add-participant";

vi.mock("../../engine/start-call", () => ({ startCall: vi.fn() }));

const NORA = "+12125550164";
const contact = { id: "7", displayName: "Nora" };

const participants = () => useCallStore.getState().calls.get("a")?.participants;

function setUp() {
  const { wrapper } = createTestBackend({
    "GET /users/me": { id: "casey", country_code: "US" },
    "GET /content/service-providers": [],
  });
  const { result } = renderHook(useAddParticipant, { wrapper });
  return result.current.addParticipant;
}

beforeEach(() => {
  callActions.resetStore();
  callActions.addCall(
    "a",
    seedCallEntry({
      otherSideNumber: "+19175550142",
      callKind: CallKind.Relay,
      state: CallState.Connected,
    }),
  );
  callActions.setActiveCallId("a");
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.mocked(startCall).mockReset();
});

it("shows the new party before the line has answered", async () => {
  let answer = () => {};
  const invite = vi.spyOn(MavuRtc, "addParticipant").mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const added = setUp()({ number: " (212) 555-0164 ", contact });
  await vi.waitFor(() => expect(invite).toHaveBeenCalledWith("a", NORA));
  expect(participants()?.get(NORA)).toMatchObject({
    identity: `sip_${NORA}`,
    displayName: "Nora",
    pending: true,
  });
  answer();
  await added;
  expect(participants()?.has(NORA)).toBe(true);
});

it("calls a party once, until they have hung up", async () => {
  const invite = vi.spyOn(MavuRtc, "addParticipant").mockResolvedValue();
  const add = setUp();
  await Promise.all([add({ number: NORA, contact }), add({ number: "212-555-0164", contact })]);
  await add({ number: NORA, contact });
  await add({ number: "  " });
  expect(invite).toHaveBeenCalledOnce();

  const party = participants()?.get(NORA);
  if (party) callActions.upsertParticipant("a", { ...party, sipCallStatus: SipCallStatus.Hangup });
  await add({ number: NORA, contact });
  expect(invite).toHaveBeenCalledTimes(2);
});

it("says that a party could not be added, keeps their number out of the log, and asks again for 911", async () => {
  vi.spyOn(MavuRtc, "addParticipant").mockRejectedValue(new Error("refused"));
  const tell = vi.spyOn(toast, "error");
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const add = setUp();
  await add({ number: NORA, contact });
  expect(participants()?.has(NORA)).toBe(false);
  expect(tell).toHaveBeenCalledWith("Couldn't add Nora. Please try again.");
  const logged = JSON.stringify(log.mock.calls);
  expect(logged).toContain("64");
  expect(logged).not.toContain("5550164");

  const getQuestion = () => useCallStore.getState().callPreflightBlockerState;
  expect(getQuestion()).toBe(null);
  await add({ number: "911", isPlaceKnown: true });
  expect(getQuestion()).toMatchObject({ dialedNumber: "911" });
});

it("lets 911 be added again after a refusal, though the line gave the call its id meanwhile", async () => {
  const calling = buildPendingOutgoingCallId(0);
  callActions.replaceCallId("a", calling, { direction: CallDirection.Outgoing });
  const invite = vi.spyOn(MavuRtc, "addParticipant").mockImplementationOnce(async () => {
    callActions.replaceCallId(calling, "a");
    throw new Error("refused");
  });
  const add = setUp();
  for (let press = 0; press < 2; press++) await add({ number: "911", isPlaceKnown: true });
  expect(invite).toHaveBeenCalledTimes(2);
});

it("lets help that joins a call on hold hear the user", async () => {
  vi.spyOn(MavuRtc, "addParticipant").mockResolvedValue();
  const resume = vi.spyOn(MavuRtc, "resumeCall").mockResolvedValue();
  const add = setUp();
  callActions.updateCall("a", { isOnHold: true });
  await add({ number: NORA, contact });
  expect(resume).not.toHaveBeenCalled();
  await add({ number: "911", isPlaceKnown: true });
  expect(resume).toHaveBeenCalledExactlyOnceWith("a");
});

it.each([
  { who: "the other side", endReason: CallEndReason.None, started: 1 },
  { who: "the user", endReason: CallEndReason.User, started: 0 },
])(
  "calls help by itself when $who hangs up before it was added: $started",
  async ({ endReason, started }) => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    vi.spyOn(MavuRtc, "addParticipant").mockImplementation(async () => {
      const callResult = { callId: "a", error: CallError.None, endReason };
      callActions.updateCall("a", { state: CallState.Ended, callResult });
      throw new Error("No such call");
    });
    await setUp()({ number: "911", isPlaceKnown: true });
    expect(vi.mocked(startCall).mock.calls.map(([, number]) => number)).toEqual(started ? ["911"] : []);
  },
);
