// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal } from "#/src/api/testing";
import { useCallPreferencesController } from "./use-call-preferences-controller";

const router = vi.hoisted(() => ({ navigate: vi.fn() }));
vi.mock("expo-router", () => ({ useRouter: () => router }));
beforeEach(() => vi.clearAllMocks());

async function open(user: { country_code: string | null; identity?: string }, patch: () => unknown) {
  const settings = { communication_preference: "speaking" };
  const { wrapper, sent } = createTestBackend({
    "GET /users/me": { country_code: user.country_code, settings: { identity: user.identity ?? "deaf" } },
    "GET /settings": settings,
    "PATCH /settings": patch,
  });
  const { result } = renderHook(() => useCallPreferencesController(), { wrapper });
  expect(result.current.canChangeCommunicationPreference).toBe(false);
  await waitFor(() => expect(result.current.communicationPreference).toBe("speaking"));
  const changes = () => sent.filter(({ line }) => line === "PATCH /settings").map(({ body }) => body);
  return { ctrl: result, changes };
}

it("leaves the choice to the consent flow where the law asks for it", async () => {
  const { ctrl, changes } = await open({ country_code: " us " }, () => ({}));
  await waitFor(() => expect(ctrl.current.canChangeCommunicationPreference).toBe(true));
  act(() => ctrl.current.handleCommunicationPreferenceChange("speaking"));
  expect(router.navigate).not.toHaveBeenCalled();
  act(() => ctrl.current.handleCommunicationPreferenceChange("typing"));
  expect(router.navigate).toHaveBeenCalledWith({
    pathname: "/compliance/change-service-type",
    params: { targetForm: "IP Relay" },
  });
  expect(ctrl.current.communicationPreference).toBe("speaking");
  expect(changes()).toEqual([]);
});

it.each([{ country_code: "CA" }, { country_code: "US", identity: "demo-account" }])(
  "shows the choice at once elsewhere, until it is refused: %j",
  async (user) => {
    let refuse = () => {};
    const answer = new Promise<Response>((resolve) => {
      refuse = () => resolve(refusal(400));
    });
    const { ctrl, changes } = await open(user, () => answer);
    await waitFor(() => expect(ctrl.current.canChangeCommunicationPreference).toBe(true));
    act(() => ctrl.current.handleCommunicationPreferenceChange("typing"));
    await waitFor(() => expect(ctrl.current.communicationPreference).toBe("typing"));
    refuse();
    await waitFor(() => expect(ctrl.current.communicationPreference).toBe("speaking"));
    expect(changes()).toEqual([{ communication_preference: "typing" }]);
    expect(router.navigate).not.toHaveBeenCalled();
  },
);
