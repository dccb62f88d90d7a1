import { beforeEach, describe, expect, it, vi } from "vitest";
import type * as DeviceInfo from "#/src/platform/device-info/facts";
import { attachDeviceHeaders, getDeviceHeaders } from "./device-headers";
import { ApiError } from "./errors";
import { handleGlobalError } from "./global-error-policy";

vi.mock("#/src/platform/device-info/facts", async (original) => ({
  ...(await original<typeof DeviceInfo>()),
  getDeviceName: () => "Zoë’s Pixel 🎉",
  getManufacturer: () => "小米",
}));

it("sends device facts in characters that a header may hold", () => {
  const headers = getDeviceHeaders();
  expect(headers).toMatchObject({
    "X-Quendo-Device-Name": "Zos Pixel",
    "X-Quendo-Device-Manufacturer": "",
    "X-Quendo-Os-Name": "android",
  });
  expect(getDeviceHeaders()).toBe(headers);
  expect(Object.isFrozen(headers)).toBe(true);

  const request = attachDeviceHeaders(getDeviceHeaders)(new Request("https://api.test"), {
    url: "",
  }) as Request;
  expect(request.headers.get("X-Quendo-Device-Name")).toBe("Zos Pixel");
});

describe("what a failure sets off", () => {
  const clearJwtCache = vi.fn();
  const signOut = vi.fn();
  beforeEach(() => vi.resetAllMocks());

  const refuse = (
    policy: ReturnType<typeof handleGlobalError>,
    status: number,
    code: string,
    reason?: string,
  ) => {
    const error = new ApiError(status, code, "t", "GET", "/", reason);
    const request = new Request("https://api.test");
    expect(policy(error, new Response(null, { status }), request, { url: "" })).toBe(error);
  };

  it("forgets the token on any 401, and signs out only when the account is gone", () => {
    signOut.mockReturnValue(new Promise(() => {}));
    refuse(handleGlobalError({ clearJwtCache, signOut }), 401, "generic_error");
    expect(clearJwtCache).toHaveBeenCalledOnce();
    expect(signOut).not.toHaveBeenCalled();
    refuse(handleGlobalError({ clearJwtCache, signOut }), 403, "deleted_user_error");
    expect(signOut).toHaveBeenCalledWith({ skipDeviceSignOut: true });
  });

  it("leaves the session to the screen on which its user is deleting the account", () => {
    const policy = handleGlobalError({ isDeletingAccount: () => true, signOut });
    refuse(policy, 401, "c", "account_deleted");
    expect(signOut).not.toHaveBeenCalled();
  });

  it("signs out once for many failures, and again after a failed sign-out", async () => {
    signOut.mockRejectedValue(new Error("no network"));
    const policy = handleGlobalError({ clearJwtCache, signOut });
    for (let count = 0; count < 3; count++) refuse(policy, 401, "c", "account_deleted");
    expect(signOut).toHaveBeenCalledOnce();
    await new Promise((resolve) => setTimeout(resolve));
    refuse(policy, 401, "c", "account_deleted");
    expect(signOut).toHaveBeenCalledTimes(2);
  });
});
