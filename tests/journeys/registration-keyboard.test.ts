import type { Locator, Page } from "playwright-core";
import { test } from "vitest";
import { CODE } from "#/harness/session";
import { phoneForEachTest } from "./phone";
import { arrive } from "./registration-step";

/** A window on a computer. */
const openPhone = phoneForEachTest({ isMobile: false, hasTouch: false });

async function tabTo(page: Page, control: Locator): Promise<void> {
  const focused = control.and(page.locator(":focus"));
  await control.waitFor();
  for (let presses = 0; presses < 40 && !(await focused.isVisible()); presses++)
    await page.keyboard.press("Tab");
  await focused.waitFor();
}

test("a real keyboard alone leads from the welcome to the questions without a field", async () => {
  const page = await openPhone("/");
  const answer = async (step: string, text: string) => {
    await arrive(page, step);
    await page
      .getByTestId(new RegExp(`^onboarding\\.${step}\\.input`))
      .and(page.locator(":focus"))
      .waitFor();
    await page.keyboard.type(text);
    if (step !== "otp") await page.keyboard.press("Enter");
  };
  await tabTo(page, page.getByRole("button", { name: "Get started" }));
  await page.keyboard.press("Enter");
  await answer("phone", `312555${String(Math.floor(Math.random() * 10_000)).padStart(4, "0")}`);
  await answer("otp", CODE);
  await answer("name-capture", "Ada Moreno");
  await answer("email", "ada@moreno.test");
  await arrive(page, "communication-preference");
  await tabTo(page, page.getByTestId("onboarding.communication-preference.option.speaking"));
  await page.keyboard.press("Enter");
  await arrive(page, "attribution");
  await tabTo(page, page.getByTestId("onboarding.attribution.option.other"));
  await page.keyboard.press("Enter");
  await tabTo(page, page.getByTestId("onboarding.attribution.other.input"));
  await page.keyboard.type("A poster");
  await page.keyboard.press("Enter");
  await arrive(page, "verify-identity");
});
