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

test("an account that was deleted on another phone leaves no words on one that was off meanwhile", async () => {
  const user = await createUser();
  const phone = await startPhone({ user });
  const hasWords = () => phone.hasWritten("How are you?");
  await phone.dial("2125550199");
  await phone.see("How are you?");
  await phone.press("End call");
  await phone.press("Dismiss");
  await expect.poll(hasWords).toBe(true);
  phone.kill();

  const other = await startPhone({ user });
  await other.go("/delete-account/what-to-expect");
  await other.press("delete-account-confirm-delete");
  await other.see("Your account has been deleted.");

  await phone.restart();
  await phone.see("onboarding.welcome.get-started");
  await expect.poll(hasWords).toBe(false);
});
