import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a copied number goes into the empty dialer", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Dialer");
  for (const key of "2125550143") await phone.press(key);
  await phone.press("Dialed number");
  await phone.press("Copy");
  await phone.press("Delete", { hold: 3000 });
  await phone.press("Dialed number");
  expect(phone.sees("Copy")).toBe(false);
  await phone.press("Paste");
  await expect.poll(() => phone.texts()).toContain("(212) 555-0143");
});

test("a phone that tells only roughly where it is gives no address to a call for help", async () => {
  const phone = await startPhone({
    user: await createUser(),
    answers: { ACCESS_FINE_LOCATION: "denied" },
  });
  await phone.dial("911");
  await phone.press("Use my current location");
  await phone.see(
    "Your phone shares only an approximate location. Allow the precise one, or type your address.",
  );
  expect(phone.texts().join()).toContain("120 West 3rd Street");
});
