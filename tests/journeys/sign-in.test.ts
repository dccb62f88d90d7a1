import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { CODE, createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import { phoneForEachTest } from "./phone";

const openPhone = phoneForEachTest();

/** A number that nobody has signed in with. */
const newNumber = () => `646555${String(Math.floor(Math.random() * 10_000)).padStart(4, "0")}`;

const numberField = (page: Page) => page.getByTestId("onboarding.phone.input-text");
const codeField = (page: Page) => page.getByTestId("onboarding.otp.input-input");

async function begin(page: Page): Promise<void> {
  await page.getByRole("button", { name: "Get started" }).click();
  await page.waitForURL("**/phone");
}

async function sendCode(page: Page, number: string): Promise<void> {
  await numberField(page).fill(number);
  await page.getByTestId("onboarding.phone.continue").click();
}

test("a registered user signs in and lands in the app", async () => {
  const page = await openPhone("/");
  await begin(page);
  await sendCode(page, await createUser());
  await codeField(page).fill(CODE);
  await page.getByRole("tab", { name: "Dialer" }).waitFor();
});

test("a number keeps its digits and the cursor its place while it is mended", async () => {
  const page = await openPhone("/");
  await begin(page);
  await page.getByTestId("onboarding.phone.continue").click();
  await page.getByText("Please enter a phone number.").waitFor();

  const field = numberField(page);
  const press = async (keys: string) => {
    for (const key of keys.split(" ")) await field.press(key);
    return field.inputValue();
  };
  await field.pressSequentially("6465550129");
  expect(await press("-")).toBe("(646) 555-0129");
  expect(await press("Home ArrowRight ArrowRight Backspace 7")).toBe("(746) 555-0129");
  // Behind a bracket, Backspace deletes the digit before the bracket.
  expect(await press("ArrowRight ArrowRight ArrowRight Backspace 8")).toBe("(748) 555-0129");
});

test("a wrong code is told, and another one can be sent after a minute", async () => {
  const page = await openPhone("/");
  await page.clock.install();
  await page.reload();
  await begin(page);
  await sendCode(page, newNumber());
  await codeField(page).fill("1111");
  await page.getByText("That code is incorrect. Please try again.").waitFor();

  const resend = page.getByTestId("onboarding.otp.resend");
  await expect.poll(() => resend.count()).toBe(1);
  expect(await resend.isDisabled()).toBe(true);
  await page.clock.runFor(60_000);
  await resend.click();
  await page.getByText("Resend in 60s").waitFor();
  expect(await codeField(page).inputValue()).toBe("");
  await codeField(page).fill(CODE);
  await page.waitForURL("**/name-capture");
});

test("after a right code whose answer got lost, the next one can be sent at once", async () => {
  const page = await openPhone("/");
  await begin(page);
  await sendCode(page, newNumber());
  await page.route(
    "**/phone-number/verify",
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await codeField(page).fill(CODE);
  await page.getByRole("button", { name: "Try again" }).click();
  await page.getByText("No pending code found. Please request a new one.").waitFor();
  const resend = page.getByTestId("onboarding.otp.resend");
  await expect.poll(() => resend.count()).toBe(1);
  await resend.click();
  await page.getByText("Resend in 60s").waitFor();
  await codeField(page).fill(CODE);
  await page.waitForURL("**/name-capture");
});

test("a number of a country without the service leads to the waitlist", async () => {
  const page = await openPhone("/");
  await begin(page);
  await page.getByRole("button", { name: "Change country, currently United States, +1" }).click();
  await page.getByRole("textbox", { name: "Search countries" }).fill("united k");
  await page.getByRole("button", { name: /United Kingdom/ }).click();
  await page.getByRole("button", { name: "Change country, currently United Kingdom, +44" }).waitFor();
  await sendCode(page, "+44 20 7946 0321");
  await page.waitForURL("**/outcome/waitlist-eligible");
});

test("a start with many events still to be sent begins signed in, and can call at once", async () => {
  const events = Array.from({ length: 19 }, (_, index) => ({
    type: "track",
    event: "waiting",
    message_id: `waiting-${index}`,
    timestamp: new Date().toISOString(),
    properties: {},
  }));
  const page = await openPhone("/dialer", await createUser(), {
    "mavu.analytics.queue\\events": JSON.stringify(events),
  });
  const refused: string[] = [];
  page.on("response", (response) => {
    if (response.status() === 401) refused.push(response.url());
  });
  const upload = page.waitForRequest("**/analytics/batch");
  await page.reload();
  expect((await upload).headers().authorization).toMatch(/^Bearer /);
  await page.waitForFunction(() => window.__phone?.calls);
  await page.evaluate(() => void window.__phone.calls.start("+13125550107"));
  await page.getByText("Call connected").first().waitFor();
  expect(refused).toEqual([]);
});
