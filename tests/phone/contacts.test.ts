import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type { PermissionAnswer } from "./launch";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("the phone's own contacts show once they are allowed; a favourite among them is called by one press", async () => {
  // The prompt is closed without an answer, which Android reports like a final refusal.
  const answers: Record<string, PermissionAnswer> = { READ_CONTACTS: "never_ask_again" };
  const phone = await startPhone({ user: await createUser(), answers });
  await phone.tab("Contacts");
  await phone.press("Enable contacts");
  answers.READ_CONTACTS = "granted";
  await phone.press("Enable contacts");
  await phone.see("Walter Novak");
  await phone.press("Rosa Delgado");
  await phone.see("(305) 555-0129");
  await phone.press("Add to Favorites");
  await phone.see("Remove from Favorites");

  const timesRead = phone.timesPeopleRead();
  await phone.restart();
  await phone.tab("Contacts");
  await phone.see("favorite-1:+13055550129");
  phone.turnTo("background");
  phone.turnTo("active");
  await phone.tab("Recents");
  expect(phone.timesPeopleRead() - timesRead).toBe(1);
  await phone.tab("Contacts");
  phone.turnTo("background");
  Object.assign(phone.people()[0]?.phones[0] ?? {}, { number: "(305) 555-0130" });
  phone.turnTo("active");
  await phone.press("favorite-1:+13055550130");
  await phone.see("Call connected");
  await phone.press("End call");
  expect(phone.texts()).toContain("Rosa Delgado");
});

test("a number is saved in the phone's own Contacts app, and the kinds of numbers are words", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Contacts");
  await phone.press("Enable contacts");
  await phone.press("Walter Novak");
  await phone.press("Add to Favorites");
  await phone.back();
  await phone.see("Walter Novak, TTY");

  await phone.go("/recents/contact/%2B12125550166");
  await phone.press("Create New Contact");
  await phone.see("New Friend");
  await phone.go("/recents/contact/%2B12125550167");
  await phone.press("Add to Existing Contact");
  await phone.press("New Friend");
  await phone.see("Contact updated");

  phone.turnTo("background");
  phone.people().pop();
  phone.turnTo("active");
  await phone.see("Create New Contact");
});

test("Back ends a search and closes a menu, and an invitation that was sent closes its sheet", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Contacts");
  await phone.type("Search", "ros");
  await phone.see("Clear search");
  await phone.back();
  await expect.poll(() => phone.sees("Clear search")).toBe(false);
  await phone.press("More options");
  await phone.see("Invite friends");
  await phone.back();
  await expect.poll(() => phone.sees("Invite friends")).toBe(false);
  await phone.press("More options");
  await phone.press("Invite friends");
  await phone.press("Share a link");
  await expect.poll(() => phone.sees("Share a link")).toBe(false);
  expect(phone.handedOver().join()).toContain("Mavu");
});
