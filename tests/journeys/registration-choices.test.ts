import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { CODE } from "#/harness/session";
import type {} from "#/src/platform/permissions/phone";
import { phoneForEachTest } from "./phone";
import { arrive } from "./registration-step";

const openPhone = phoneForEachTest();

/** Moves the focus to the control as somebody without a finger on the screen does. */
async function reach(page: Page, testId: string): Promise<void> {
  // While a step still moves in, its buttons are hidden from screen readers and take no press.
  const control = page.locator(`[data-testid="${testId}"]:not([aria-hidden="true"] *)`);
  await control.waitFor();
  await expect
    .poll(
      async () => {
        const isReached = await control.evaluate((element) => element === document.activeElement);
        if (!isReached) await page.keyboard.press("Tab");
        return isReached;
      },
      { interval: 50 },
    )
    .toBe(true);
}

async function press(page: Page, testId: string): Promise<void> {
  await reach(page, testId);
  await page.keyboard.press("Enter");
}

async function answer(page: Page, testId: string, text: string): Promise<void> {
  await reach(page, testId);
  await page.keyboard.type(text);
  await page.keyboard.press("Enter");
}

test("a user who types goes through the questions with the keyboard alone", async () => {
  const page = await openPhone("/");
  await arrive(page, "welcome");
  await page.evaluate(() => window.__phone.permissions.set("contacts", "denied"));
  await page.reload();

  await press(page, "onboarding.welcome.get-started");
  const number = `917555${String(Math.floor(Math.random() * 10_000)).padStart(4, "0")}`;
  await answer(page, "onboarding.phone.input-text", number);
  await answer(page, "onboarding.otp.input-input", CODE);
  await answer(page, "onboarding.name-capture.input", "Ada Bell");
  await answer(page, "onboarding.email.input", "ada@example.com");

  await arrive(page, "communication-preference");
  const saved = page.waitForRequest((request) => request.postData()?.includes("voice_gender") === true);
  await press(page, "onboarding.communication-preference.option.typing");
  await arrive(page, "voice");
  await press(page, "onboarding.voice.option.masculine");
  expect((await saved).postDataJSON()).toEqual({ voice_gender: "masculine" });

  await arrive(page, "attribution");
  await press(page, "onboarding.attribution.option.other");
  await answer(page, "onboarding.attribution.other.input", "A poster at my doctor's");

  await arrive(page, "permissions");
  await press(page, "onboarding.permissions.allow");
  await page.getByRole("button", { name: "Allow", exact: true }).click();
  await arrive(page, "verify-identity");
});
