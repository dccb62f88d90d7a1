import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();
const service = steerService();

test("a user forwards calls and stops it again: the phone calls the codes, and the network's state decides", async () => {
  const user = await createUser();
  const setForwarded = (isForwarded: boolean) =>
    service.changeUser(user, { settings: { call_forwarding_enabled: isForwarded } });
  // The test says what a check finds.
  await service.setForwarding(user, { enabledAfterMs: null });
  const phone = await startPhone({ user });
  await phone.see("recents-list");
  await phone.go("/call-forwarding");
  await phone.type("Search more carriers", "veri");
  await phone.back();
  await phone.press("AT&T");
  await phone.press("call-forwarding-enable-button");
  await phone.see("call-forwarding-verifying-screen");
  expect(phone.handedOver()).toContainEqual(
    expect.stringMatching(/^android\.intent\.action\.CALL tel:\*21\*\d{10}%23$/),
  );
  // The phone's back key doesn't leave this screen while the check runs.
  await phone.back();
  await setForwarded(true);
  await phone.press("call-forwarding-success-cta");
  await phone.see("recents-list");

  await phone.go("/call-forwarding");
  await phone.press("call-forwarding-disable-button");
  await phone.see("call-forwarding-verifying-screen");
  expect(phone.handedOver()).toContain("android.intent.action.CALL tel:%2321%23");
  await new Promise((resolve) => setTimeout(resolve, 2500));
  expect(phone.sees("call-forwarding-verifying-screen")).toBe(true);
  await setForwarded(false);
  await phone.see("We disabled call forwarding.");
});

test("a user who doesn't let the app call is led to the phone's settings", async () => {
  const phone = await startPhone({ user: await createUser(), answers: { CALL_PHONE: "denied" } });
  await phone.see("recents-list");
  await phone.go("/call-forwarding");
  await phone.press("AT&T");
  await phone.press("call-forwarding-enable-button");
  await phone.press("Open Settings");
  expect(phone.handedOver()).toContain("settings:");
});
