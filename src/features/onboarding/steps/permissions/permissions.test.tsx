// @vitest-environment jsdom
import { screen } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import type { NativePermissionStatus } from "#/src/platform/permissions";
import { permissionsActions } from "#/src/services/permissions";
import { openStep } from "../testing";
import { getContactsPermissionVideoMaxHeight } from "./contacts-permission-video";
import { fitDeviceFrame } from "./device-frame";
import { PermissionsScreen } from "./permissions-screen";

const request = vi.spyOn(permissionsActions, "request");
// `void` matters here: `mockReset` returns the mock, and Vitest would take a returned function for
// a cleanup and call it after the test. The reset also clears the recorded calls, so each test
// sees only its own.
beforeEach(() => void request.mockReset());

it.each<[NativePermissionStatus | Error, string]>([
  ["granted", "granted"],
  ["limited", "limited"],
  ["blocked", "blocked"],
  ["unavailable", "denied"],
  [new Error("No answer"), "denied"],
])("goes on when the phone answers %s", async (answer, contactsPermissionResult) => {
  // Replaced inside the promise below, so the test decides when the phone answers and can look at
  // the screen before that.
  let reply = () => {};
  request.mockReturnValue(
    new Promise((resolve, reject) => {
      reply = () => (answer instanceof Error ? reject(answer) : resolve(answer));
    }),
  );
  const step = openStep("permissions", <PermissionsScreen />);
  await step.press("onboarding.permissions.allow");
  screen.getByText("Asking...");
  // Skipping has to do nothing while the prompt is open, so the step must still be the same.
  await step.press("onboarding.permissions.skip");
  expect(step.step()).toBe("permissions");

  reply();
  // The answer reaches the machine only after the promise has settled, so the check is repeated
  // until it holds.
  await vi.waitFor(() => expect(step.context()).toMatchObject({ contactsPermissionResult }));
  expect(request.mock.calls).toEqual([["contacts"]]);
});

it("asks nothing of a user who skips", async () => {
  const step = openStep("permissions", <PermissionsScreen />);
  await step.press("onboarding.permissions.skip");
  expect(step.context()).toMatchObject({ contactsPermissionResult: "denied" });
  expect(request).not.toHaveBeenCalled();
});

// The factor 0.4 is held at the floor and gives the compact height, 0.75 gives 270 + 124 * 0.5 =
// 332, and 1 gives the full height.
it.each([
  [0.4, 270],
  [0.75, 332],
  [1, 394],
])("leaves the phone less height in a compact layout of %d", (spacingFactor, height) => {
  expect(getContactsPermissionVideoMaxHeight(spacingFactor)).toBe(height);
});

it("draws the phone as large as its room allows, with the clip on its screen", () => {
  const draw = (width: number, height: number) =>
    fitDeviceFrame({ platform: "android", room: { width, height }, maxHeight: 394 });
  // `maxHeight` is the limit here, so the scale is 394 / 2841 = 0.1387. That puts the left edge at
  // 42 * 0.1387 = 5.82 and the right one at 51 * 0.1387 = 7.07, with a radius of 16 / 600 * 394 =
  // 10.51.
  const { frame, screen: clip } = draw(360, 500);
  expect(frame.width).toBeCloseTo(185.14);
  expect(clip.left).toBeCloseTo(5.82);
  expect(clip.right).toBeCloseTo(7.07);
  expect(clip.borderRadius).toBeCloseTo(10.51);
  // Here the width is the limit: 94 / 0.4699 is about 200.
  expect(draw(94, 500).frame.height).toBeCloseTo(200, 0);
  // A width of 0 counts as unknown and doesn't shrink the phone to nothing, so the room's height
  // of 300 decides.
  expect(draw(0, 300).frame.height).toBe(300);
});
