import type { Browser, BrowserContext, BrowserContextOptions, Locator, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, expect } from "vitest";
import { launchBrowser, PHONE } from "#/harness/browser";
import { grantPermissions, type Stored, signIn } from "#/harness/session";
import type {} from "#/src/platform/rtc/controls";

const ADDRESS = process.env.JOURNEY_URL ?? "http://localhost:8081";

/** The button of exactly that name. */
export const button = (page: Page, name: string | RegExp): Locator =>
  page.getByRole("button", { name, exact: true });

/** How fast everything on the line goes: slow enough to be seen, however busy the machine. */
export async function setLinePace(page: Page, factor: number): Promise<void> {
  const set = () => page.evaluate((pace) => window.__phone.line.speed(pace), factor);
  // The line is there a moment after the app.
  await expect.poll(() => set().then(() => "set", String)).toBe("set");
}

/** As a finger does that isn't sure whether it was felt. */
export async function tapTwice(page: Page, control: Locator): Promise<void> {
  const { x, y, width, height } = (await control.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  for (const pause of [200, 0]) {
    await page.touchscreen.tap(x + width / 2, y + height / 2);
    await page.waitForTimeout(pause);
  }
}

/** From the menu in a screen's header. */
export async function chooseOption(page: Page, option: string): Promise<void> {
  await button(page, "Options").tap();
  await page.getByRole("menuitem", { name: option }).tap();
}

const isBackend = ({ pathname }: URL) => /^\/(api|maps|push-notifications)\//.test(pathname);

/** Cuts off the backend, but not the app's own files, which a phone has. Answers the addresses that failed. */
export async function loseNetwork(page: Page): Promise<string[]> {
  const asked: string[] = [];
  await page.route(isBackend, (route) => {
    if (route.request().method() !== "OPTIONS") asked.push(route.request().url());
    return route.abort("internetdisconnected");
  });
  const tellOffline = () => {
    Object.defineProperty(navigator, "onLine", { value: false, configurable: true });
    dispatchEvent(new Event("offline"));
  };
  await page.addInitScript(tellOffline);
  await page.evaluate(tellOffline);
  return asked;
}

export async function regainNetwork(page: Page): Promise<void> {
  await page.unroute(isBackend);
  await page.evaluate(() => {
    Object.defineProperty(navigator, "onLine", { value: true });
    dispatchEvent(new Event("online"));
  });
}

/** `stored`: what the signed-in user has left on the phone. */
export type OpenPhone = (path: string, phoneNumber?: string, stored?: Stored) => Promise<Page>;

/** Gives each test of a file a phone of its own, with that user signed in, or nobody. */
export function phoneForEachTest(settings: BrowserContextOptions = {}): OpenPhone {
  let browser: Browser;
  let context: BrowserContext | undefined;
  beforeAll(async () => {
    browser = await launchBrowser();
  });
  afterEach(async ({ task }) => {
    if (task.result?.state === "fail")
      for (const page of context?.pages() ?? [])
        console.error(await page.locator("body").ariaSnapshot({ timeout: 5000 }).catch(String));
    await context?.close();
  });
  afterAll(() => browser?.close());

  return async (path, phoneNumber, stored) => {
    context = await browser.newContext({ ...PHONE, ...settings });
    context.setDefaultTimeout(30_000);
    await (phoneNumber ? signIn(context, phoneNumber, stored) : grantPermissions(context));
    const page = await context.newPage();
    await page.goto(new URL(path, ADDRESS).href);
    return page;
  };
}
