import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("the words of a call are read again after a restart, renamed and deleted", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await expect.poll(() => phone.hasWritten("How are you?")).toBe(true);
  await phone.press("End call");
  await phone.press("Dismiss");
  await phone.restart();
  await phone.tab("Recents");
  await phone.see("Lakeside Clinic");

  await phone.go("/settings/transcripts");
  await phone.see("transcripts-list");
  await phone.press("(212) 555-0199", { hold: 700 });
  expect(phone.read().at(-1)).toMatch(/Selected, checkbox, on$/);
  await phone.press("Done selecting");
  await phone.press("(212) 555-0199");
  await phone.see("transcript-messages");
  await phone.see("How are you?");
  await phone.press("Share transcript");
  await expect.poll(phone.files).toContainEqual(expect.stringContaining("/Mavu-Call"));
  await phone.press("(212) 555-0199");
  await phone.press("Search");
  await phone.type("Search transcript", "are");
  await phone.see("1 of 1 matches");
  await phone.back();
  await expect.poll(() => phone.sees("1 of 1 matches")).toBe(false);
  await phone.press("(212) 555-0199");
  await phone.press("Rename transcript");
  await phone.see("Save");
  await phone.clear("Transcript name");
  await phone.type("Transcript name", "Weather line\n");
  await phone.press("Weather line");
  await phone.press("Delete transcript");
  await phone.press("Delete");
  await phone.see("Here you'll see all your call transcripts. Place a call to see how it works.");

  await phone.go("/settings");
  await phone.press("Log Out");
  await phone.press("Log Out");
  await expect.poll(phone.files).toEqual([]);
});

test("what is said while the app is swiped away is saved at once: Android may end it before it is opened", async () => {
  const user = await createUser();
  const phone = await startPhone({ user });
  await phone.dial("2125550199");
  await phone.see("How are you?");
  phone.swipeAway();
  await steerService().line(user, { do: "say", text: "The key is under the mat." });
  await expect.poll(() => phone.hasWritten("The key is under the mat.")).toBe(true);
});
