import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user calls, reads what is said and types an answer", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Dialer");
  for (const key of "2125550199") await phone.press(key);
  await phone.press("Call");
  await phone.see("Call connected");
  await phone.see("How are you?");
  expect(phone.texts()).not.toContain("Your Microphone is disabled");
  await phone.type("Message input", "Fine, thank you");
  await phone.press("Send message");
  await phone.see("Fine, thank you");
  await phone.press("End call");
  await phone.press("Dismiss");
});

test("what was said in a call outlives the app being killed in the middle of it", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Dialer");
  for (const key of "2125550199") await phone.press(key);
  await phone.press("Call");
  await phone.see("How are you?");
  await wait(1000);
  await phone.restart();
  await phone.go("/settings/transcripts");
  await phone.press("(212) 555-0199", { seconds: 30 });
  await phone.see("How are you?");
});
