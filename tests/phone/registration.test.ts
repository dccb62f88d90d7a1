import { expect, test } from "vitest";
import { CODE } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a new user registers, gets a number and is asked to make a first call until they have made it", async () => {
  const phone = await startPhone();
  const fill = async (step: string, text: string) => {
    await phone.type(`onboarding.${step}.input`, text);
    await phone.press(`onboarding.${step}.continue`);
  };
  await phone.press("onboarding.welcome.get-started");
  await phone.type("onboarding.phone.input-text", `312555${String(Math.random()).slice(2, 6)}`);
  await phone.press("onboarding.phone.continue");
  await phone.type("onboarding.otp.input-input", CODE);
  await fill("name-capture", "Ada Bell");
  await fill("email", "ada@example.com");
  await phone.press("onboarding.communication-preference.option.speaking");
  await phone.press("onboarding.attribution.option.friend-family");
  await phone.press("onboarding.attribution.continue");
  await phone.press("onboarding.permissions.allow");
  await phone.press("onboarding.verify-identity.continue");
  await fill("birthday", "05/17/1990");
  await phone.type("onboarding.address.input", "742 Maple Street");
  await phone.press("onboarding.address.suggestion.0");
  await phone.press("onboarding.address.continue");
  await fill("ssn", "6789");
  await phone.type("onboarding.ip-cts-consent.signature", "Ada Bell");
  await phone.press("onboarding.ip-cts-consent.agree");
  await phone.press("onboarding.welcome-to-mavu.continue");
  await phone.see("recents-list");

  const askedTo = "Make your first live transcribed call";
  await phone.tab("Contacts");
  await phone.see(askedTo);
  await phone.dial("2125550199");
  await phone.see("How are you?");
  await phone.press("End call");
  await phone.press("Dismiss");
  await phone.tab("Contacts");
  await expect.poll(() => phone.sees(askedTo)).toBe(false);
});
