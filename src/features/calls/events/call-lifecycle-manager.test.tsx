// @vitest-environment jsdom
import { render } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { CallLifecycleManager } from "./call-lifecycle-manager";
import { registrations, rtc } from "./test-line";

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
