import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("the phone's own contacts show once they are allowed; a favourite among them is called by one press", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Contacts");
  await phone.press("Enable contacts");
  await phone.see("Walter Novak");
  await phone.press("Rosa Delgado");
  await phone.see("(305) 555-0129");
  await phone.press("Add to Favorites");
  await phone.see("Remove from Favorites");

  await phone.restart();
  await phone.tab("Contacts");
  await phone.press("favorite-1:+13055550129");
  await phone.see("Call connected");
  await phone.press("End call");
  expect(phone.texts()).toContain("Rosa Delgado");
});
