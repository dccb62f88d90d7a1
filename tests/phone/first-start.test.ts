import { expect, test } from "vitest";
import { CODE, createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a known user signs in on a new phone, and is still signed in after a restart", async () => {
  const phone = await startPhone();
  await phone.press("onboarding.welcome.get-started");
  await phone.type("onboarding.phone.input-text", (await createUser()).replace("+1", ""));
  await phone.press("onboarding.phone.continue");
  await phone.type("onboarding.otp.input-input", CODE);
  await phone.see("Lakeside Clinic");

  await phone.restart();
  await phone.see("Lakeside Clinic");
  expect(phone.sees("onboarding.welcome.get-started")).toBe(false);
});
