// @vitest-environment jsdom
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { toast } from "#/src/design-system/toast";
import { appState } from "#/src/platform/app-state";
import { CallForwardingModule } from "#/src/platform/call-forwarding";
import { MavuPermissions } from "#/src/platform/permissions";
import { getSearchCallForwardingCarrierOptions } from "#/src/services/call-forwarding/carrier-options";
import { createAndroidCdmaCarrierCallReturnWait } from "../setup/carrier-call-return-wait";
import { useInitialCallForwardingController } from "../setup/use-initial-call-forwarding-controller";
import { useTroubleshootController } from "../troubleshoot/controller";
import type { CallForwardingAction } from "./actions";
import { resolveFlowAction } from "./flow-action";
import { CallForwardingStoreProvider, createCallForwardingStore } from "./store";

const router = vi.hoisted(() => ({
  navigate: vi.fn(),
  replace: vi.fn(),
  back: vi.fn(),
  canGoBack: () => true,
}));
vi.mock("expo-router", () => ({ useIsFocused: () => true, useRouter: () => router, router }));

const sendUssdCode = vi.spyOn(CallForwardingModule, "sendUssdCode");
vi.spyOn(MavuPermissions, "checkPermission").mockResolvedValue("granted");

beforeEach(() => {
  vi.clearAllMocks();
  sendUssdCode.mockResolvedValue({});
  toast.dismiss();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it.each([
  ["/call-forwarding", undefined, null],
  ["/call-forwarding/", "disable", null],
  ["/call-forwarding/disable", "enable", "disable"],
  ["/call-forwarding/verifying", "reset-enable", "reset-enable"],
  ["/call-forwarding/verifying", "verifying", "enable"],
  ["/call-forwarding/success", undefined, "enable"],
])("%s with the action %s is opened to %s", (pathname, action, resolved) => {
  const segments = ["(app)", ...pathname.split("/").filter(Boolean)];
  expect(resolveFlowAction({ pathname, segments, action })).toBe(resolved);
});

it("offers help after the first failure only", () => {
  const { actions } = createCallForwardingStore({ action: "enable" }).getState();
  const fail = () => actions.recordVerificationFailure();
  expect([fail(), fail(), fail()]).toEqual(["troubleshoot", "failure", "failure"]);
  actions.reset();
  expect(fail()).toBe("troubleshoot");
  actions.reset();
  actions.setVerificationCounter(2);
  expect(fail()).toBe("failure");
});

const options = getSearchCallForwardingCarrierOptions("us");
const att = options.find(({ id }) => id === "at-t");

function openFlow(action: CallForwardingAction, baseAction: "enable" | "disable", user = {}) {
  const backend = createTestBackend({
    "GET /users/me": { quendo_number: "+12125550100", calling_code: "+1", ...user },
    "GET /settings": { call_forwarding_enabled: false },
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <backend.wrapper>
      <CallForwardingStoreProvider action={action}>{children}</CallForwardingStoreProvider>
    </backend.wrapper>
  );
  return renderHook(
    () => ({
      setup: useInitialCallForwardingController({ baseAction, searchCarrierOptions: options }),
      help: useTroubleshootController({ requirePlan: false }),
    }),
    { wrapper },
  ).result;
}

it("dials what the screen says, whatever the flow was opened for", async () => {
  const flow = openFlow("disable", "enable");
  expect(flow.current.setup.canSubmit).toBe(false);
  act(() => att && flow.current.setup.selectCarrier(att));
  await act(() => flow.current.setup.submit());
  expect(sendUssdCode).toHaveBeenCalledExactlyOnceWith("*21*2125550100#", expect.anything());
  expect(router.navigate).toHaveBeenCalledWith({
    pathname: "/call-forwarding/verifying",
    params: { action: "enable" },
  });
});

it("proposes the carrier that the user forwarded with, until they choose another", async () => {
  const flow = openFlow("disable", "disable", {
    carriers_info: [{ source: "user", display_name: "AT&T", id: "att" }],
  });
  await waitFor(() => expect(flow.current.setup.initialCarrierInputValue).toBe("AT&T"));
  expect(flow.current.setup.canSubmit).toBe(true);
  act(() => flow.current.setup.clearCarrier());
  expect(flow.current.setup).toMatchObject({ canSubmit: false, initialCarrierInputValue: "" });
});

it("says when a code isn't taken, and stays", async () => {
  sendUssdCode.mockResolvedValue({ error: "busy" });
  const flow = openFlow("enable", "enable");
  act(() => att && flow.current.setup.selectCarrier(att));
  await act(() => flow.current.setup.submit());
  expect(toast.getToasts()).toMatchObject([{ type: "error" }]);
  expect(router.navigate).not.toHaveBeenCalled();
  expect(flow.current.setup.canSubmit).toBe(true);
});

it("resets the forwarding, and tries again what the flow is about", async () => {
  const flow = openFlow("disable", "disable");
  act(() => att && flow.current.setup.selectCarrier(att));
  expect(flow.current.help).toMatchObject({ carrierContactMethod: "call", canTryCallForwardingAgain: false });
  await act(() => flow.current.help.resetCallForwarding());
  expect(sendUssdCode).toHaveBeenCalledWith("#21#", expect.anything());
  expect(flow.current.help).toMatchObject({ canResetCallForwarding: false, canTryCallForwardingAgain: true });
  act(() => flow.current.help.tryCallForwardingAgain());
  expect(router.replace).toHaveBeenLastCalledWith("/call-forwarding/disable");
});

it.each([
  ["never leaves", [], 4000],
  [
    "comes back",
    [
      [500, "background"],
      [3000, "active"],
    ],
    4000,
  ],
  [
    "leaves again at once",
    [
      [500, "background"],
      [3000, "active"],
      [3500, "background"],
      [9000, "active"],
    ],
    10_000,
  ],
  ["never comes back", [[500, "background"]], 120_000],
] as const)("waits for a user who %s", async (_who, moves, ms) => {
  vi.useFakeTimers();
  const wait = createAndroidCdmaCarrierCallReturnWait({ flow: "cdma" });
  const begin = Date.now();
  let waited: number | undefined;
  void wait.wait.then(() => {
    waited = Date.now() - begin;
  });
  for (const [at, state] of moves) setTimeout(() => __phone.appState.set(state), at);
  wait.start();
  await vi.advanceTimersByTimeAsync(130_000);
  expect(waited).toBe(ms);
  __phone.appState.set("active");
  expect(appState.current()).toBe("active");
});
