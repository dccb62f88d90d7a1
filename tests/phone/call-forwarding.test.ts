import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user forwards calls by the code that the phone's dialer is given", async () => {
  const user = await createUser();
  const phone = await startPhone({ user });
  await phone.see("recents-list");
  await phone.go("/call-forwarding");
  await phone.press("AT&T");
  await phone.press("call-forwarding-enable-button");
  await phone.see("call-forwarding-verifying-screen");
  expect(phone.handedOver()).toContainEqual(expect.stringMatching(/^tel:\*21\*\d{10}%23$/));
  // The key that leads back everywhere else leaves the check alone.
  await phone.back();
  await steerService().changeUser(user, { settings: { call_forwarding_enabled: true } });
  await phone.press("call-forwarding-success-cta");
  await phone.see("recents-list");
});
