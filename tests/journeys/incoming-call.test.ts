import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/notifications/index.web";
import type {} from "#/src/platform/permissions/stand-in.web";
import { phoneForEachTest } from "./phone";

const MAYA = "+19175550142";
const CLINIC = "+13125550107";

const open = phoneForEachTest();
const openPhone = async () => {
  const page = await open("/dialer", await createUser());
  await page.getByTestId("tab-dialer").waitFor();
  return page;
};

const callIn = async (page: Page, number: string) => {
  const call = () => page.evaluate((from) => window.__phone.line.callIn(from), number);
  // The line is there a moment after the app.
  await expect.poll(() => call().then(() => "rings", String)).toBe("rings");
};
const ringing = (page: Page) => page.getByRole("alertdialog", { name: /^Incoming call from/ });

test("rings over a running call for as long as the caller waits", async () => {
  const page = await openPhone();
  await page.evaluate((number) => window.__phone.calls.start(number), CLINIC);
  await page.getByText("Call connected").first().waitFor();

  await callIn(page, MAYA);
  await ringing(page).getByText("Maya Torres").waitFor();
  await ringing(page).getByText("Your call with Lakeside Clinic will be put on hold").waitFor();
  await page.keyboard.press("Space");
  await page.keyboard.press("Escape");
  expect(await ringing(page).isVisible()).toBe(true);

  await page.evaluate(() => window.__phone.line.hangUp());
  await ringing(page).waitFor({ state: "hidden" });
  expect(await page.evaluate(() => window.__phone.calls.list().calls.length)).toBe(1);
});

test("tells of the call while the user is elsewhere", async () => {
  const page = await openPhone();
  await page.evaluate(() => window.__phone.appState.set("background"));
  await callIn(page, MAYA);
  const posted = () =>
    page.evaluate(() => window.__phone.notifications.posted().map(({ request }) => request.content.title));
  await expect.poll(posted).toEqual(["Maya Torres"]);
  await page.evaluate(() => window.__phone.notifications.tap());
  await ringing(page).getByRole("button", { name: "Decline" }).click();
  await ringing(page).waitFor({ state: "hidden" });
  expect(await posted()).toEqual([]);

  await page.evaluate(() => window.__phone.appState.set("background"));
  await callIn(page, MAYA);
  await expect.poll(posted).toEqual(["Maya Torres"]);
  await page.evaluate(() => window.__phone.notifications.press("Answer"));
  await page.getByText("Call connected").first().waitFor();
});

test("asks for the microphone before a call is answered, and rings on once it is allowed", async () => {
  const page = await openPhone();
  await page.evaluate(() => window.__phone.permissions.set("microphone", "blocked"));
  await callIn(page, MAYA);
  await ringing(page).getByRole("button", { name: "Answer" }).click();
  const sheet = page.getByRole("heading", { name: /^Allow Microphone permissions via settings to accept/ });
  await sheet.waitFor();

  await page.getByRole("button", { name: "Open Settings" }).click();
  await page.getByRole("switch", { name: "Microphone" }).click();
  await page.getByRole("button", { name: "Back to Mavu" }).click();
  await ringing(page).getByRole("button", { name: "Answer" }).click();
  await page.getByText("Call connected").first().waitFor();
  expect(await sheet.isVisible()).toBe(false);
});
