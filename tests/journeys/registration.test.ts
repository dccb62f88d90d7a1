import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { phoneForEachTest } from "./phone";
import { CODE } from "./session";

const openPhone = phoneForEachTest();

const goOn = (page: Page) => page.getByTestId("onboarding.stub.continue").click();

/** What a new user who speaks does on each step, in the order in which they come. */
const STEPS: Record<string, (page: Page) => Promise<void>> = {
  welcome: goOn,
  phone: async (page) => {
    const number = `312555${String(Math.floor(Math.random() * 10_000)).padStart(4, "0")}`;
    await page.getByTestId("onboarding.phone.input-text").fill(number);
    await page.getByTestId("onboarding.phone.continue").click();
  },
  otp: (page) => page.getByTestId("onboarding.otp.input-input").fill(CODE),
  "name-capture": goOn,
  email: goOn,
  "communication-preference": goOn,
  attribution: goOn,
  permissions: goOn,
  "verify-identity": goOn,
  birthday: goOn,
  address: goOn,
  ssn: goOn,
  "ip-cts-consent": goOn,
  "acquire-pending": goOn,
  "welcome-to-mavu": goOn,
};

const ORDER = Object.keys(STEPS);
const arrive = (page: Page, step: string) => page.waitForURL(`**/${step}`);

/** From the first step given up to the second, which is left unanswered. */
async function walk(page: Page, from: string, to: string): Promise<void> {
  for (const step of ORDER.slice(ORDER.indexOf(from), ORDER.indexOf(to))) {
    await arrive(page, step);
    await STEPS[step]?.(page);
  }
  await arrive(page, to);
}

/** Presses until the step before has come to rest: while it still moves in, nobody can go back. */
const goBackTo = (page: Page, step: string, press: () => Promise<void>) =>
  expect
    .poll(
      async () => {
        if (!page.url().endsWith(step)) await press();
        return page.url();
      },
      { timeout: 10_000, interval: 300 },
    )
    .toContain(step);

test("a new user registers and lands in the app", async () => {
  const page = await openPhone("/");
  await walk(page, "welcome", "welcome-to-mavu");
  await STEPS["welcome-to-mavu"]?.(page);
  await page.getByRole("tab", { name: "Dialer" }).waitFor();
});

test("a registration goes on where it was left", async () => {
  const page = await openPhone("/");
  let step = "welcome";
  for (const next of ["permissions", "birthday", "ssn"]) {
    await walk(page, step, next);
    await page.reload();
    await arrive(page, "welcome");
    await STEPS.welcome?.(page);
    await arrive(page, next);
    step = next;
  }
});

test("every way back goes one step back, but not behind the sign-in", async () => {
  const page = await openPhone("/");
  await walk(page, "welcome", "attribution");
  const back = page.getByTestId("onboarding.top-bar.back");
  await goBackTo(page, "communication-preference", () => page.evaluate(() => history.back()));
  await goBackTo(page, "email", () => back.click());
  await goBackTo(page, "name-capture", () => page.keyboard.press("Escape"));
  await back.waitFor({ state: "detached" });
  await page.keyboard.press("Escape");
  await walk(page, "name-capture", "email");
});
