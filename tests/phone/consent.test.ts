import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a statement to be signed can't be pulled away, other sheets can", async () => {
  const user = await createUser("Ada Moreno");
  await steerService().changeUser(user, { withdrawn_forms: ["form-ip-cts"] });
  const phone = await startPhone({ user });
  await phone.go("/profile-email");
  await phone.see("Update your email address");
  await phone.pullDown();
  expect(phone.sees("Update your email address")).toBe(false);

  await phone.dial("2125550199");
  await phone.see("Your signature");
  await phone.pullDown();
  await phone.press("Sign");
  await expect.poll(() => phone.sees("Your signature")).toBe(false);
  // The number is still there.
  await phone.press("Call");
  await phone.see("Call connected");
});
