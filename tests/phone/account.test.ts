import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user asks the support team, changes their name and leaves for good", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Settings");
  await phone.press("settings-support");
  await phone.see("support-webview");
  await phone.press("Close");
  await phone.press("settings-profile");
  await phone.go("/profile-name");
  await phone.clear("profile.name-change.name");
  await phone.type("profile.name-change.name", "Zelda Quartz\n");
  await expect.poll(() => phone.sees("Update your full name")).toBe(false);
  await phone.see("Zelda Quartz");

  await phone.press("profile-delete-account");
  await phone.press("I don't use the app");
  await phone.press("delete-account-feedback-continue");
  // A developer's build asks about call forwarding first.
  await phone.press("delete-account-unlink-number-continue");
  await phone.press("delete-account-confirm-delete");
  await phone.see("Your account has been deleted.");
  await phone.back();
  await phone.see("onboarding.welcome.get-started");
  await phone.restart();
  await phone.see("onboarding.welcome.get-started");
});
