import { test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user sees the phone's own contacts once they are allowed, and after a restart at once", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Contacts");
  await phone.press("Enable contacts");
  await phone.see("Rosa Delgado");
  await phone.see("Walter Novak");

  await phone.restart();
  await phone.tab("Contacts");
  await phone.see("Rosa Delgado");
});
