import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { steerService } from "#/server/steer";
import { button, phoneForEachTest } from "./phone";
import { arrive, openUnfinished } from "./registration-step";

const openPhone = phoneForEachTest();
const service = steerService();

/** At the welcome screen of a user who has answered everything and lacks a number alone. */
async function openBeforeNumber() {
  const opened = await openUnfinished(openPhone, {
    identityIntroAcknowledged: true,
    contactsPermissionResult: "granted",
  });
  await opened.page.clock.install();
  return opened;
}

/** Presses the button that leads to the attempt, and lets its scene pass once the service has answered. */
async function attempt(page: Page, name: string): Promise<void> {
  await Promise.all([
    page.waitForResponse((response) => response.url().endsWith("/numbers/acquire")),
    button(page, name).click(),
  ]);
  await page.clock.fastForward(8000);
}

const BEGIN = "Continue where you left off";

test("what keeps a user from a number is told, and can be tried again until there is one", async () => {
  const { page, phoneNumber } = await openBeforeNumber();
  let next = BEGIN;
  for (const [code, outcome, name] of [
    ["generic_error", "error", "We are sorry, but something went wrong."],
    ["proxy_usage_not_allowed_error", "vpn", "Are you using a VPN?"],
  ] as const) {
    await service.refuseNextNumber(code, phoneNumber);
    await attempt(page, next);
    await arrive(page, `outcome/${outcome}`);
    await page.getByRole("dialog", { name }).waitFor();
    next = "Try again";
  }
  // A revoked number counts as none.
  await service.changeUser(phoneNumber, { quendo_number: "revoked-number" });
  await attempt(page, next);
  await arrive(page, "welcome-to-mavu");
});

test("a number that isn't supported leads back to the phone step", async () => {
  const { page, phoneNumber } = await openBeforeNumber();
  await service.refuseNextNumber("voip_phone_error", phoneNumber);
  await attempt(page, BEGIN);
  await arrive(page, "outcome/voip");
  // Help opens above the sheet, which is still there afterwards.
  await button(page, "Contact Support").click();
  await arrive(page, "support?*");
  await page.goBack();
  await button(page, "Use a different number").click();
  await arrive(page, "phone");
});

test.each<[string, (page: Page, phoneNumber: string) => Promise<unknown>]>([
  ["there is no network", (page) => page.context().setOffline(true)],
  [
    "the service is silent",
    (_page, phoneNumber) => service.rule({ path: "/users/me", phoneNumber, delayMs: 20_000, times: 1 }),
  ],
])("nobody is kept waiting when %s", async (_trouble, begin) => {
  const { page, phoneNumber } = await openBeforeNumber();
  await button(page, BEGIN).waitFor();
  await begin(page, phoneNumber);
  await button(page, BEGIN).click();
  await arrive(page, "acquire-pending");
  await page.clock.fastForward(60_000);
  await arrive(page, "outcome/error");
  await page.context().setOffline(false);
  await attempt(page, "Try again");
  await arrive(page, "welcome-to-mavu");
});

test("who lives where there is no service joins the waitlist, and is signed out", async () => {
  const { page, phoneNumber } = await openBeforeNumber();
  await service.refuseNextNumber("not_allowed_country_error", phoneNumber);
  await attempt(page, BEGIN);
  await arrive(page, "outcome/waitlist-eligible");

  const email = `${phoneNumber.slice(1)}@mail.example`;
  await page.getByLabel("Name", { exact: true }).fill(" Ada Bell ");
  await page.keyboard.press("Enter");
  await page.keyboard.type("ada");
  await page.keyboard.press("Enter");
  await page.getByText("Please enter a valid email address", { exact: true }).waitFor();
  expect(await button(page, "Submit").isDisabled()).toBe(true);
  await page.getByLabel("Email address").fill(email);

  await page.context().setOffline(true);
  await button(page, "Submit").click();
  await expect
    .poll(async () => {
      await page.clock.fastForward(2000);
      return page.getByText("We couldn't join the waitlist. Please try again.").count();
    })
    .toBe(1);
  await page.context().setOffline(false);
  await button(page, "Submit").click();
  await button(page, "Get started").waitFor();
  const joined = await service.records("waitlist");
  expect(joined).toContainEqual({ name: "Ada Bell", email, country_code: "US", phone_number: "" });
});
