import type { Page } from "playwright-core";
import { launchBrowser, PHONE } from "#/harness/browser";
import { createUser, signIn } from "#/harness/session";
import type {} from "#/src/app-shell/app-controls";
import { limitedRow, type Row, timesRow } from "./times";

const RELOADS = 10;
const SWITCHES = 20;

declare global {
  interface Window {
    /** Resolves with the time of the first frame in which the condition holds. */
    frameWhen(condition: () => boolean): Promise<number>;
    /** When a touch could first reach the open tab, counted from the page's start. */
    usableAt: Promise<number>;
  }
}

function watchFrames() {
  window.frameWhen = (condition) =>
    new Promise((resolve) => {
      const check = () => {
        if (!condition()) return requestAnimationFrame(check);
        // This task runs once the frame is drawn.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => resolve(performance.now());
        port2.postMessage(null);
      };
      check();
    });
  window.usableAt = window.frameWhen(() => {
    const tab = document.querySelector('[role="tab"][aria-selected="true"]');
    if (!tab) return false;
    const { x, y, width, height } = tab.getBoundingClientRect();
    return tab.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
}

// The tool that runs this file adds calls of `__name` to functions. The page needs one as well, which does nothing.
const WATCH_FRAMES = `globalThis.__name = (value) => value; (${watchFrames})()`;

async function openTabs(address: string): Promise<{ page: Page; close(): Promise<void> }> {
  const browser = await launchBrowser();
  const context = await browser.newContext({ ...PHONE, colorScheme: "light" });
  await signIn(context, await createUser());
  await context.addInitScript(WATCH_FRAMES);
  const page = await context.newPage();
  await page.goto(address);
  await page.evaluate(() => window.usableAt);
  await page.waitForLoadState("networkidle");
  return { page, close: () => browser.close() };
}

/** An ordinary mobile connection. */
const MOBILE_LINE = { offline: false, latency: 60, downloadThroughput: 1_125_000, uploadThroughput: 375_000 };
const VISITS = 3;

/** How soon a tab can be touched with an empty browser cache, and how much is sent for it. */
export async function measureFirstVisit(address: string): Promise<Row[]> {
  const browser = await launchBrowser();
  try {
    const phoneNumber = await createUser();
    const times: number[] = [];
    let sent = 0;
    for (let visit = 0; visit < VISITS; visit++) {
      const context = await browser.newContext({ ...PHONE, colorScheme: "light" });
      await signIn(context, phoneNumber);
      await context.addInitScript(WATCH_FRAMES);
      const page = await context.newPage();
      const devtools = await context.newCDPSession(page);
      await devtools.send("Network.enable");
      await devtools.send("Network.emulateNetworkConditions", MOBILE_LINE);
      sent = 0;
      devtools.on("Network.loadingFinished", ({ encodedDataLength }) => {
        sent += encodedDataLength;
      });
      await page.goto(address);
      times.push(await page.evaluate(() => window.usableAt));
      await context.close();
    }
    return [
      timesRow("first tab usable on a first visit, over a mobile line", times),
      limitedRow("sent for it", sent / 1024, 1700, "KB"),
    ];
  } finally {
    await browser.close();
  }
}

/** How soon a signed-in user can touch a tab, and what was loaded for it. */
export async function measureFirstScreen(address: string): Promise<Row[]> {
  const { page, close } = await openTabs(address);
  try {
    const reload = async () => {
      await page.reload();
      return page.evaluate(() => window.usableAt);
    };
    const times: number[] = [];
    for (let round = 0; round < RELOADS; round++) times.push(await reload());

    const bytes = await page.evaluate(async () => {
      const end = await window.usableAt;
      const loaded = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
      return loaded
        .filter(({ name, responseEnd }) => name.endsWith(".js") && responseEnd <= end)
        .reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0);
    });

    const devtools = await page.context().newCDPSession(page);
    await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
    const slowTimes: number[] = [];
    for (let round = 0; round < RELOADS; round++) slowTimes.push(await reload());

    return [
      { name: "JavaScript before the first screen", usual: `${Math.round(bytes / 1024)} KB` },
      timesRow("first tab usable after a reload", times),
      timesRow("the same, on a processor four times slower", slowTimes),
    ];
  } finally {
    await close();
  }
}

/** From the phone's change of scheme to the frame in the new colours. */
export async function measureThemeSwitch(address: string): Promise<Row> {
  const { page, close } = await openTabs(address);
  try {
    const times: number[] = [];
    for (let round = 0; round < SWITCHES; round++) {
      const switched = page.evaluate(
        () =>
          new Promise<number>((resolve) => {
            const tabs = document.querySelector('[role="tablist"]');
            const color = () => tabs && getComputedStyle(tabs).backgroundColor;
            const before = color();
            matchMedia("(prefers-color-scheme: dark)").addEventListener(
              "change",
              async () => {
                const start = performance.now();
                resolve((await window.frameWhen(() => color() !== before)) - start);
              },
              { once: true },
            );
          }),
      );
      await page.emulateMedia({ colorScheme: round % 2 ? "light" : "dark" });
      times.push(await switched);
    }
    return timesRow("a switch between light and dark", times);
  } finally {
    await close();
  }
}

/** From the call that raises a toast to the frame that shows it; it needs a build with the tester's controls. */
export async function measureToast(address: string): Promise<Row> {
  const { page, close } = await openTabs(address);
  try {
    await page.waitForFunction(() => window.__phone.app);
    const times: number[] = [];
    for (let round = 0; round < SWITCHES; round++) {
      const time = await page.evaluate(async (text) => {
        const start = performance.now();
        const id = window.__phone.app.toast.success(text);
        const shown = await window.frameWhen(() => document.body.textContent.includes(text));
        window.__phone.app.toast.dismiss(id);
        return shown - start;
      }, `Saved ${round}`);
      times.push(time);
      await page.waitForFunction((text) => !document.body.textContent.includes(text), `Saved ${round}`);
    }
    return timesRow("a toast", times);
  } finally {
    await close();
  }
}
