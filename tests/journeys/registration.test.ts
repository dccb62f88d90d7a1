import type { Page } from "playwright-core";
import { test } from "vitest";
import { CODE } from "#/harness/session";
import { phoneForEachTest } from "./phone";
import { arrive } from "./registration-step";

const openPhone = phoneForEachTest();

type Answer = (page: Page) => Promise<void>;

const press =
  (testId: string): Answer =>
  (page) =>
    page.getByTestId(testId).click();

/** Fills the step's field and goes on. */
const fill =
  (step: string, text: string): Answer =>
  async (page) => {
    await page.getByTestId(`onboarding.${step}.input`).fill(text);
    await press(`onboarding.${step}.continue`)(page);
  };

/** What a new user who speaks, and whose contacts may be read, does on each step in their order. */
const STEPS: Record<string, Answer> = {
  welcome: (page) => page.getByTestId(/^onboarding\.welcome\.(get-started|continue)$/).click(),
  phone: async (page) => {
    const number = `312555${String(Math.floor(Math.random() * 10_000)).padStart(4, "0")}`;
    await page.getByTestId("onboarding.phone.input-text").fill(number);
    await press("onboarding.phone.continue")(page);
  },
  otp: (page) => page.getByTestId("onboarding.otp.input-input").fill(CODE),
  "name-capture": fill("name-capture", "Ada Bell"),
  email: fill("email", "ada@example.com"),
  "communication-preference": press("onboarding.communication-preference.option.speaking"),
  attribution: async (page) => {
    await press("onboarding.attribution.option.friend-family")(page);
    await press("onboarding.attribution.continue")(page);
  },
  "verify-identity": press("onboarding.verify-identity.continue"),
  birthday: fill("birthday", "05/17/1990"),
  address: async (page) => {
    await page.getByTestId("onboarding.address.input").fill("742 Maple Street");
    await press("onboarding.address.suggestion.0")(page);
    await press("onboarding.address.continue")(page);
  },
  ssn: async (page) => {
    const button = page.getByTestId("onboarding.ssn.continue");
    const { x, y } = (await button.boundingBox()) ?? { x: 0, y: 0 };
    await fill("ssn", "6789")(page);
    await arrive(page, "ip-cts-consent");
    // The finger goes on tapping where the next step has its "Sign & Continue".
    for (let tap = 0; tap < 6; tap++) {
      await page.touchscreen.tap(x + 40, y + 20);
      await page.waitForTimeout(250);
    }
  },
  "ip-cts-consent": async (page) => {
    await page.getByTestId("onboarding.ip-cts-consent.signature").fill("Ada Bell");
    await press("onboarding.ip-cts-consent.agree")(page);
  },
  // The number comes by itself.
  "acquire-pending": async () => {},
  "welcome-to-mavu": press("onboarding.welcome-to-mavu.continue"),
};

const ORDER = Object.keys(STEPS);

/** From the first step given up to the second, which is left unanswered. */
async function walk(page: Page, from: string, to: string): Promise<void> {
  for (const step of ORDER.slice(ORDER.indexOf(from), ORDER.indexOf(to))) {
    await arrive(page, step);
    await STEPS[step]?.(page);
  }
  await arrive(page, to);
}

test("a new user registers, closes the app again and again, and lands in it at last", async () => {
  const page = await openPhone("/");
  let step = "welcome";
  for (const next of ["email", "attribution", "birthday", "ssn"]) {
    await walk(page, step, next);
    await page.reload();
    await arrive(page, "welcome");
    await STEPS.welcome?.(page);
    await arrive(page, next);
    step = next;
  }
  await walk(page, step, "welcome-to-mavu");
  await STEPS["welcome-to-mavu"]?.(page);
  await page.getByRole("tab", { name: "Dialer" }).waitFor();
});

test("every way back goes one step back, but not behind the sign-in", async () => {
  const page = await openPhone("/");
  await walk(page, "welcome", "attribution");
  const back = page.getByTestId("onboarding.top-bar.back");
  const goBack = async (control: string, press: () => Promise<void>, step: string) => {
    // A step that is still moving in takes no press at all.
    await page.getByTestId(`onboarding.${control}`).click({ trial: true });
    await press();
    await arrive(page, step);
  };
  await press("onboarding.attribution.option.friend-family")(page);
  await goBack("attribution.continue", () => page.evaluate(() => history.back()), "communication-preference");
  await goBack("communication-preference.option.speaking", () => back.click(), "email");
  await goBack("email.continue", () => page.keyboard.press("Escape"), "name-capture");
  await back.waitFor({ state: "detached" });
  await page.keyboard.press("Escape");
  await walk(page, "name-capture", "email");
});
