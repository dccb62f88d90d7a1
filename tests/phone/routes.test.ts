import { readdirSync } from "node:fs";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { type Phone, phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();
const HARD_ON_LAYOUT = { fontScale: 2, colorScheme: "dark" } as const;

/** The address of every screen below a folder, with something in the place of its parameters. */
const addressesIn = (folder: string) =>
  readdirSync("routes", { recursive: true, encoding: "utf8" })
    .filter((file) => file.startsWith(folder) && file.endsWith(".tsx") && !/_layout|\+/.test(file))
    .map((file) => `/${file.replace(/\([^)]*\)\/|(\/?index)?\.tsx$/g, "")}`)
    .map((address) => address.replace("[phoneNumber]", "+19175550142").replace(/\[\w+\]/, "1"));

async function openAll(phone: Phone, addresses: string[]): Promise<void> {
  for (const [index, address] of addresses.entries()) {
    // Every screen left open below makes the next one slower.
    if (index % 20 === 19) await phone.restart();
    await phone.go(address);
    await expect.poll(() => phone.texts().length, { message: address }).toBeGreaterThan(0);
    expect(phone.texts(), address).not.toContain("Something went wrong");
  }
}

test("every screen of a signed-in user opens", async () => {
  const phone = await startPhone({ user: await createUser(), ...HARD_ON_LAYOUT });
  await phone.see("Lakeside Clinic");
  await openAll(phone, addressesIn("(app)"));
});

test("every other screen opens", async () => {
  const phone = await startPhone(HARD_ON_LAYOUT);
  await phone.see("onboarding.welcome.get-started");
  await openAll(phone, [...addressesIn("(onboarding)"), ...addressesIn("gallery")]);
});

test("a link is followed once, though Android ends the app and its user comes back", async () => {
  const phone = await startPhone({ user: await createUser(), link: "mavu://settings/support" });
  await phone.see("Mavu Customer Support");
  await phone.restart();
  await phone.see("Lakeside Clinic");
  await wait(1000);
  expect(phone.sees("Mavu Customer Support")).toBe(false);
  await phone.restart("mavu://call?number=%2B12125550199");
  await phone.see("Call (212) 555-0199?");
});
