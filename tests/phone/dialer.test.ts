import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { type Phone, phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

/** Each thumb comes down before the other one lifts. */
async function typeWithThumbs(phone: Phone, keys: string): Promise<void> {
  let liftOther = () => {};
  for (const key of keys) {
    const lift = await phone.hold(key);
    await wait(20);
    liftOther();
    liftOther = lift;
    await wait(60);
  }
  liftOther();
}

test("two thumbs type a number, and that of somebody who joins the call", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Dialer");
  await typeWithThumbs(phone, "2125550");
  // The thumb that came first stays longer.
  for (const [first = "", second = ""] of ["14", "37"]) {
    const lifts = [await phone.hold(first), await phone.hold(second)];
    for (const lift of lifts.reverse()) lift();
  }
  for (const hold of [255, 60]) await phone.press("Delete", { hold });
  // A finger that rests on "Call" calls once it lifts.
  const call = await phone.hold("Call");
  await typeWithThumbs(phone, "3");
  await expect.poll(() => phone.texts()).toContain("(212) 555-0143");
  call();
  for (const button of ["Call options", "Add participant", "Open dialer"]) await phone.press(button);
  // A key that lies where "Open dialer" was takes no press too many.
  await wait(600);
  await typeWithThumbs(phone, "9175550112");
  await expect.poll(() => phone.texts()).toContain("(917) 555-0112");
});

test("a copied number goes into the empty dialer", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Dialer");
  for (const key of "2125550143") await phone.press(key);
  await phone.press("Dialed number");
  await phone.press("Copy");
  await phone.press("Delete");
  const lift = await phone.hold("Delete");
  await expect.poll(() => phone.read()).not.toContain("Delete, button");
  lift();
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
