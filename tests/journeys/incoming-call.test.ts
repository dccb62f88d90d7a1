import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/app-shell/app-controls";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/keyboard/phone";
import type {} from "#/src/platform/notifications/index.web";
import type {} from "#/src/platform/permissions/phone";
import { callIn, phoneForEachTest, setLinePace } from "./phone";

const MAYA = "+19175550142";
const CLINIC = "+13125550107";

const open = phoneForEachTest();
const openPhone = async () => {
  const page = await open("/dialer", await createUser());
  await page.getByTestId("tab-dialer").waitFor();
  return page;
};

const banner = (page: Page) => page.getByTestId("incoming-call-banner");
const ringing = (page: Page) => page.getByRole("alertdialog", { name: /^Incoming call from/ });

const getFocused = (page: Page) =>
  page.evaluate(() => {
    const { activeElement } = document;
    return activeElement === document.body ? "nothing" : activeElement?.textContent;
  });

test("a second caller waits beside the first one's words, which can still be read and answered", async () => {
  const page = await openPhone();
  await page.setViewportSize({ width: 320, height: 640 });
  await page.evaluate((number) => window.__phone.calls.start(number), CLINIC);
  await page.getByText("Call connected").first().waitFor();
  await page.evaluate(() => window.__phone.line.quiet());
  const words = "Take the blue pill at eight, and the red one at noon.";
  await page.evaluate((text) => window.__phone.line.say(text), words);
  const caption = page.getByText(words, { exact: true }).first();
  await caption.waitFor();

  await callIn(page, MAYA);
  await banner(page).getByText("Maya Torres").waitFor();
  await banner(page).getByText("Your call with Lakeside Clinic will be put on hold").waitFor();
  await page.keyboard.press("Escape");

  await page.evaluate(() => window.__phone.keyboard.show(300));
  const isInSight = () =>
    caption.evaluate((text) => {
      const { left, bottom } = text.getBoundingClientRect();
      return text.contains(document.elementFromPoint(left + 9, bottom - 9));
    });
  await expect.poll(isInSight).toBe(true);
  await page.evaluate(() => void window.__phone.app.toast.error("Couldn't send your message."));
  for (const name of ["End call", "Call options", "Decline", "Answer"]) {
    await page.getByRole("button", { name, exact: true }).click({ trial: true });
  }

  await banner(page).getByRole("button", { name: "Decline" }).click();
  await banner(page).waitFor({ state: "detached" });
  expect(await page.evaluate(() => window.__phone.calls.list().calls.length)).toBe(1);
});

test("a call answered while another is being placed says that it takes its place", async () => {
  const page = await openPhone();
  await setLinePace(page, 0.1);
  await page.evaluate((number) => void window.__phone.calls.start(number), CLINIC);
  await page.getByRole("button", { name: "End call" }).waitFor();
  await page.evaluate((number) => window.__phone.line.callIn(number), MAYA);
  await ringing(page).getByText("Your call to Lakeside Clinic will end").waitFor();
});

test("a question steps aside for an answered call, and is asked again after it", async () => {
  const page = await openPhone();
  await page.getByTestId("tab-settings").click();
  await page.getByRole("button", { name: "Log Out" }).click();
  const question = page.getByRole("alertdialog", { name: /Log Out/ });
  await question.waitFor();
  await callIn(page, MAYA);
  await expect.poll(() => getFocused(page)).toContain("Incoming call");
  // Each window takes the keyboard once more when it has faded in.
  await page.waitForTimeout(1000);
  await ringing(page).getByRole("button", { name: "Answer" }).press("Enter", { delay: 50 });
  await page.getByText("Call connected").first().waitFor();
  await question.waitFor({ state: "hidden" });
  await page.getByRole("button", { name: "End call" }).click();
  await expect.poll(() => getFocused(page)).toBe("Call Ended");
  await page.waitForTimeout(600);
  await page.keyboard.press("Escape");
  await question.waitFor();
  await question.getByRole("button", { name: "Cancel" }).click();
});

test("tells of the call while the user is elsewhere", async () => {
  const page = await openPhone();
  await page.evaluate(() => window.__phone.appState.set("background"));
  await callIn(page, MAYA);
  const posted = () =>
    page.evaluate(() => window.__phone.notifications.posted().map(({ request }) => request.content.title));
  await expect.poll(posted).toEqual(["Maya Torres"]);
  await page.evaluate(() => window.__phone.notifications.tap());
  // At the word below the button.
  await ringing(page)
    .getByRole("button", { name: "Decline" })
    .click({ position: { x: 40, y: 104 } });
  await ringing(page).waitFor({ state: "hidden" });
  expect(await posted()).toEqual([]);
  await page.getByTestId("tab-recents").click();
  await page.getByText("Maya Torres").first().waitFor();
  await page.getByTestId("tab-dialer").click();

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
  await page.keyboard.press("Escape");
  await sheet.waitFor({ state: "detached" });
  await ringing(page).getByRole("button", { name: "Answer" }).click();

  await page.getByRole("button", { name: "Open Settings" }).click();
  await page.getByRole("switch", { name: "Microphone" }).click();
  await page.getByRole("button", { name: "Back to Mavu" }).click();
  await ringing(page).waitFor();
  await page.waitForTimeout(500);
  await ringing(page).getByRole("button", { name: "Answer" }).press("Enter", { delay: 50 });
  await expect.poll(() => getFocused(page)).toContain("Call connected");
  expect(await sheet.isVisible()).toBe(false);
});
