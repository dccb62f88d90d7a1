import { test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user's own words and language hold on calls, and after a restart", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Settings");
  await phone.press("settings-call-preferences");
  await phone.press("call-pref-quick-replies");
  await phone.press("quick-replies-intro-message");
  await phone.clear("quick-reply-editor-input");
  await phone.type("quick-reply-editor-input", "Casey types.");
  await phone.see("12/130");
  await phone.back();
  await phone.press("quick-replies-intro-send-as-call-starts-switch");
  await phone.back();
  await phone.press("call-pref-language-tone");
  await phone.press("language-tone-language");
  await phone.press("language-he-IL");
  await phone.back();
  await phone.see("Hebrew");

  await phone.restart();
  await phone.dial("2125550199");
  await phone.see("Casey types.");
  await phone.press("End call");
  await phone.press("Dismiss");
  await phone.go("/settings/language-tone");
  await phone.see("Hebrew");
});
