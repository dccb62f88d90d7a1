// @vitest-environment jsdom
import { render } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import { afterCalls } from "#/src/foundation/on-call";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { CallError, CallState } from "#/src/platform/rtc/contract";
import { showFailedCall } from "../engine/start-failure";
import { callActions } from "../engine/store";
import { CallKind } from "../engine/types";
import { CallLifecycleManager } from "./call-lifecycle-manager";
import { putCall, registrations, report, rtc } from "./test-line";

const session = vi.hoisted(() => ({ isAuthenticated: false, isLoading: false }));
const getJwt = vi.hoisted(() => vi.fn<() => Promise<string | undefined>>());

vi.mock("#/src/platform/rtc", async () => ({ MavuRtc: (await import("./test-line")).rtc }));
vi.mock("#/src/services/auth/auth-client", () => ({ useSession: () => ({ ...session }) }));
vi.mock("#/src/api/jwt-cache", async (original) => ({ ...(await original<object>()), getJwt }));
vi.mock("#/src/db/provider", () => ({ useDbRepos: () => ({ ready: false }) }));

const setAuthToken = vi.spyOn(MavuAppBridge, "setAuthToken");

beforeEach(() => {
  Object.assign(session, { isAuthenticated: false });
  setAuthToken.mockClear();
});

it("registers each of the nineteen callbacks once, however often the app is mounted", () => {
  render(<CallLifecycleManager />).unmount();
  render(<CallLifecycleManager />);
  expect(registrations).toHaveLength(19);
  expect(new Set(registrations).size).toBe(19);
});

it("hands the phone the token of whoever is signed in, and of nobody else", async () => {
  const { rerender } = render(<CallLifecycleManager />);
  expect(rtc.setCallsEnabled).not.toHaveBeenCalled();

  getJwt.mockResolvedValueOnce("token");
  session.isAuthenticated = true;
  rerender(<CallLifecycleManager />);
  expect(rtc.setCallsEnabled).toHaveBeenCalledExactlyOnceWith(true);
  await vi.waitFor(() => expect(setAuthToken).toHaveBeenCalledExactlyOnceWith("token"));

  let answer = (_token: string) => {};
  const late = new Promise<string>((resolve) => {
    answer = resolve;
  });
  getJwt.mockReturnValueOnce(late);
  for (const isAuthenticated of [false, true, false]) {
    session.isAuthenticated = isAuthenticated;
    rerender(<CallLifecycleManager />);
  }
  answer("late");
  await late;
  expect(setAuthToken).toHaveBeenCalledOnce();
});

it("signs nobody out before they have seen that their call failed", async () => {
  const signOut = vi.fn();
  const attempt = { callKind: CallKind.Relay, otherSideNumber: "911", attemptId: 1, originScreen: null };
  callActions.setPendingOutgoingCallContext(attempt);
  void afterCalls().then(signOut);
  showFailedCall(attempt, { type: "code", code: CallError.AuthenticationFailed });
  callActions.clearPendingOutgoingCallContext();
  await Promise.resolve();
  expect(signOut).not.toHaveBeenCalled();
  callActions.clearCallErrorScreenState();
  await Promise.resolve();
  expect(signOut).toHaveBeenCalled();
});

it("keeps the line without screens for as long as somebody is on it", () => {
  const setSource = vi.spyOn(MavuAppBridge as Required<typeof MavuAppBridge>, "setAuthTokenSource");
  const isOpen = () => setSource.mock.lastCall?.[0] !== null;
  session.isAuthenticated = true;
  const open = () => render(<CallLifecycleManager />);
  const talk = (callId: string) => {
    putCall(callId, "+12125550123");
    report(callId, CallState.Ringing, CallState.Connected);
  };
  const first = open();
  talk("a");
  first.unmount();
  expect(isOpen()).toBe(true);
  // Android creates new screens, as after a change of the font size.
  const second = open();
  report("a", CallState.Ended);
  expect(isOpen()).toBe(true);

  talk("b");
  second.unmount();
  expect(isOpen()).toBe(true);
  report("b", CallState.Ended);
  expect(isOpen()).toBe(false);
});
