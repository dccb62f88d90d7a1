// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { isToastAction, type ToastApi } from "#/src/design-system/toast/api";
import { updates } from "#/src/platform/updates";
import { useOtaUpdateToast } from "./ota-update-toast";

const { toast } = vi.hoisted(() => ({ toast: {} as ToastApi<"success" | "error"> }));
vi.mock("#/src/design-system/toast", async () => {
  const { buildToastApi } = await import("#/src/design-system/toast/api");
  return { toast: Object.assign(toast, buildToastApi({ success: {}, error: {} } as never)) };
});

const phone = () => globalThis.__phone;
const wait = (ms = 0) => act(() => vi.advanceTimersByTimeAsync(ms));
const titles = () => toast.getToasts().map(({ title, description }) => [title, description]);

async function returnToApp() {
  act(() => phone().appState.set("background"));
  act(() => phone().appState.set("active"));
  await wait();
}

beforeEach(() => {
  vi.useFakeTimers();
  toast.dismiss();
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it("leaves production builds alone", async () => {
  const check = vi.spyOn(updates, "check");
  renderHook(() => useOtaUpdateToast({ enabled: false }));
  await returnToApp();
  expect(check).not.toHaveBeenCalled();
});

it("tells a failure once until it has passed, and tries again as the user returns", async () => {
  const download = vi.spyOn(updates, "download");
  renderHook(() => useOtaUpdateToast());
  phone().updates.fail("offline");
  await returnToApp();
  await returnToApp();
  expect(titles()).toEqual([["Update failed", "offline"]]);

  phone().updates.fail();
  phone().updates.publish("1");
  await returnToApp();
  expect(titles()[0]).toEqual(["Downloading update...", undefined]);
  phone().updates.fail("offline");
  await wait(10_000);
  expect(download).toHaveBeenCalledTimes(1);
  expect(titles()).toEqual([
    ["Update failed", "offline"],
    ["Update failed", "offline"],
  ]);

  phone().updates.fail();
  await returnToApp();
  await wait(10_000);
  expect(download).toHaveBeenCalledTimes(2);
});

it("offers a restart into the newest download", async () => {
  const download = vi.spyOn(updates, "download");
  renderHook(() => useOtaUpdateToast());
  await wait();
  expect(titles()).toEqual([["Update ready", "Restart to apply the latest changes"]]);
  const [former] = toast.getToasts();

  phone().updates.publish("2");
  await returnToApp();
  await wait(10_000);
  expect(download).toHaveBeenCalledTimes(1);
  const [ready, ...others] = toast.getToasts();
  expect(others).toEqual([]);
  expect(ready).toMatchObject({ dismissible: false, duration: Number.POSITIVE_INFINITY });
  expect(ready?.id).not.toBe(former?.id);

  vi.spyOn(updates, "reload").mockRejectedValue(new Error("no bundle"));
  if (isToastAction(ready?.action)) ready.action.onClick();
  await wait();
  expect(titles()).toEqual([["Restart failed", "no bundle"]]);
});
