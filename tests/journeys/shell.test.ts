import type { Locator, Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/app-shell/app-controls";
import type {} from "#/src/platform/permissions/phone";
import { button, phoneForEachTest, pressOn } from "./phone";

const ADDRESS = process.env.JOURNEY_URL ?? "http://localhost:8081";

const open = phoneForEachTest();
const service = steerService();

const tab = (page: Page, name: string) => page.getByRole("tab", { name });

async function box(locator: Locator) {
  const found = await locator.boundingBox();
  if (!found) throw new Error("Nothing is drawn there");
  return found;
}

const controlsReady = (page: Page) => page.waitForFunction(() => window.__phone?.app !== undefined);

/** Whether a touch at the middle of an element reaches it. */
const isTouchable = (locator: Locator) =>
  locator.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
  });

test("walks the five tabs and opens on the last one again, or where its address says", async () => {
  const page = await open("/", await createUser());
  await page.waitForURL("**/recents");
  for (const name of ["Contacts", "Dialer", "Voicemail", "Settings", "Recents", "Contacts"]) {
    await tab(page, name).click();
    await page.waitForURL(`**/${name.toLowerCase()}`);
    expect(await page.getByRole("tab", { selected: true }).textContent()).toContain(name);
  }
  await page.goto(`${ADDRESS}/dialer`);
  await tab(page, "Dialer")
    .and(page.getByRole("tab", { selected: true }))
    .waitFor();
  await page.goto(ADDRESS);
  await page.waitForURL("**/contacts");
});

test("a press reaches what the user means: not the next screen, nor what isn't to be seen", async () => {
  const page = await open("/settings/call-preferences", await createUser());
  await pressOn(page, page.getByTestId("call-pref-quick-replies"), [250]);
  await page.waitForURL("**/quick-replies");
  await page.waitForTimeout(300);
  expect(page.url()).toContain("/quick-replies");

  await tab(page, "Contacts").tap();
  const button = await box(page.getByRole("button", { name: "Live Transcribe" }).filter({ visible: true }));
  await page.touchscreen.tap(button.x - 60, button.y + button.height / 2);
  await page.waitForURL("**/contact/**");
});

test("follows the phone's colour scheme", async () => {
  const page = await open("/recents", await createUser());
  const background = () =>
    tab(page, "Recents").evaluate(
      (element) => getComputedStyle(element.parentElement ?? element).backgroundColor,
    );
  const light = await background();
  await page.emulateMedia({ colorScheme: "dark" });
  await expect.poll(background).not.toBe(light);
});

test("shows toasts above the tab bar and alerts above toasts", async () => {
  const page = await open("/recents", await createUser());
  await controlsReady(page);
  await page.evaluate(() => void window.__phone.app.toast.success("Saved", { duration: 600_000 }));
  const toast = page.getByText("Saved", { exact: true });
  const tabs = await box(page.getByRole("tablist"));
  await expect.poll(async () => (await box(toast)).y + (await box(toast)).height).toBeLessThan(tabs.y - 19);
  expect(await isTouchable(toast)).toBe(true);

  await page.evaluate(() => window.__phone.app.alert("Delete the call?", "It can't be brought back."));
  const alert = page.getByText("Delete the call?");
  // A second press must not answer a question that nobody has read.
  await expect.poll(() => isTouchable(alert)).toBe(true);
  expect(await isTouchable(toast)).toBe(false);
});

test("a notice lies over no button that it may ask to press again", async () => {
  const page = await open("/", await createUser());
  await page.setViewportSize({ width: 320, height: 640 });
  // Without motion, the notice is in its final place at once.
  await page.emulateMedia({ reducedMotion: "reduce" });
  const findFree = async (ends: Record<string, string>) => {
    for (const [path, name] of Object.entries(ends)) {
      await page.goto(ADDRESS + path);
      await controlsReady(page);
      await button(page, name).waitFor();
      const text = "Couldn't start the call. Please try again.";
      await page.evaluate((title) => void window.__phone.app.toast.error(title, { duration: 600_000 }), text);
      await page.getByText(text).waitFor();
      await button(page, name).click({ trial: true });
    }
  };
  await findFree({
    "/recents": "Live Transcribe",
    "/dialer": "Call",
    "/emergency-location": "Confirm and Call",
    "/delete-account/what-to-expect": "I understand. Delete my account",
  });
  await page.evaluate(() => window.__phone.permissions.set("contacts", "blocked"));
  await findFree({
    "/recents": "Allow",
    "/contacts": "Enable contacts",
    "/contacts-modal": "Enable contacts",
  });
});

test("asks for a valid name, in a sheet that a touch outside closes", async () => {
  const page = await open("/recents", await createUser());
  await page.evaluate(() => {
    const overrides = { settings: { verificationSnackbarMock: "Name" } };
    localStorage.setItem(
      "mavu.stores\\mavu.store.debug",
      JSON.stringify({ state: { overrides }, version: 0 }),
    );
  });
  await page.reload();
  await page.getByRole("button", { name: "Edit name" }).click();
  await page.waitForURL("**/profile-name");
  const sheet = page.getByRole("dialog");
  await expect.poll(async () => Math.round((await box(sheet)).y + (await box(sheet)).height)).toBe(892);
  // Until the sheet has come up, a touch outside belongs to the press that opened it.
  await page.waitForTimeout(800);
  await page.mouse.click(200, 40);
  await page.waitForURL("**/recents");
});

test("keeps a suspended user out until the suspension ends", async () => {
  const phoneNumber = await createUser();
  await service.changeUser(phoneNumber, { suspended: true, suspension_reason: "Reported calls" });
  const page = await open("/recents", phoneNumber);
  await page.getByText("Reported calls").waitFor();
  expect(await page.getByRole("tablist").count()).toBe(0);
  await page.waitForLoadState("networkidle");
  const answer = page.waitForResponse(/users\/me$/);
  await page.getByRole("button", { name: "Try again" }).click();
  await answer;
  await page.getByText("Reported calls").waitFor();
  await service.changeUser(phoneNumber, { suspended: false });
  await tab(page, "Recents").waitFor();
});

test("leads home from an unknown address", async () => {
  const page = await open("/no/such/page", await createUser());
  await page.getByText("This screen doesn't exist.").waitFor();
  await page.getByText("Go to home screen!").click();
  await page.waitForURL("**/recents");
});

test("comes back from a crash", async () => {
  const page = await open("/contacts", await createUser());
  await controlsReady(page);
  await page.evaluate(() => window.__phone.app.crash("A screen fails"));
  await page.getByText("Something went wrong").waitFor();
  await page.getByText("Try Again").click();
  await tab(page, "Contacts").waitFor();
});
