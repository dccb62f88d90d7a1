import type { Browser, BrowserContext, BrowserContextOptions, Locator, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, expect } from "vitest";
import { launchForJourneys, PHONE } from "#/harness/browser";
import { grantPermissions, type Stored, signIn } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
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

/** Somebody calls, and waits for an answer as long as a real caller, whatever the line's pace was before. */
export async function callIn(page: Page, number: string): Promise<void> {
  await setLinePace(page, 1);
  await page.evaluate((from) => window.__phone.line.callIn(from), number);
}

/** From now on, the far end of a call only says what it is told to. */
export async function quietenLine(page: Page): Promise<void> {
  const quieten = () => page.evaluate(() => window.__phone.line.quiet());
  // The line is there a moment after the app.
  await expect.poll(() => quieten().then(() => "quiet", String)).toBe("quiet");
}

/** On a quiet line with that number. Only the way there is faster than real, as the app asks how a long call was. */
export async function talkTo(page: Page, number: string): Promise<void> {
  await quietenLine(page);
  await setLinePace(page, 10);
  await page.evaluate((to) => window.__phone.calls.start(to, "dialer"), number);
  await page.getByText("Call connected").first().waitFor();
  await setLinePace(page, 1);
}

/** Waits until the app has had an answer from that address of the service since the page was opened. */
export const answered = (page: Page, path: string) =>
  expect
    .poll(() =>
      page.evaluate(
        (end) => performance.getEntriesByType("resource").some(({ name }) => name.endsWith(end)),
        path,
      ),
    )
    .toBe(true);

/** Waits until the service has taken all that the user has changed. */
export const changesSent = (page: Page) =>
  expect.poll(() => page.evaluate(() => localStorage.getItem("mavu.queries\\unsent-changes"))).toBeNull();

/** Stops the page's clock, so that what it shows next for some seconds can't pass unseen. */
export async function stopClock(page: Page): Promise<void> {
  // The page's own time would begin anew with the clock. It goes on five seconds later: the next press is meant.
  const age = await page.evaluate(() => performance.now());
  await page.clock.install({ time: Date.now() - age });
  await page.clock.pauseAt(Date.now() + 5000);
}

/** Moves the stopped clock on until that is on the page. */
export const runUntil = (page: Page, shown: Locator) =>
  expect.poll(() => page.clock.runFor(100).then(() => shown.isVisible())).toBe(true);

/**
 * Presses the same place again and again, as a finger does that isn't sure whether it was felt. For the page, exactly
 * these pauses in milliseconds lie between the presses, however busy the machine is.
 */
export async function pressOn(page: Page, control: Locator, pauses: number[]): Promise<void> {
  await control.tap({ trial: true });
  const { x, y, width, height } = (await control.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  await stopClock(page);
  for (const pause of [0, ...pauses]) {
    await page.waitForTimeout(pause);
    await page.clock.runFor(pause);
    await page.touchscreen.tap(x + width / 2, y + height / 2);
  }
  await page.clock.resume();
}

/** Waits until the browser has gone back, too: a page opened sooner would be taken away again. */
export async function goBack(page: Page): Promise<void> {
  const left = page.url();
  await button(page, "Back").filter({ visible: true }).tap();
  await page.waitForURL((url) => url.href !== left);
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
    browser = await launchForJourneys();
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
    context.setDefaultTimeout(60_000);
    await (phoneNumber ? signIn(context, phoneNumber, stored) : grantPermissions(context));
    const page = await context.newPage();
    await page.goto(new URL(path, ADDRESS).href);
    return page;
  };
}
