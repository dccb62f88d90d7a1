import { type Browser, type BrowserContextOptions, chromium } from "playwright-core";
import { findBrowser } from "./find-browser.mjs";

/** The size of a common phone; every journey sees the app as its user does. */
export const PHONE: BrowserContextOptions = {
  viewport: { width: 412, height: 892 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: "en-US",
};

/** No page of a journey is open for long enough to make up for the time that it takes to optimise its code. */
export const launchForJourneys = (): Promise<Browser> =>
  launchBrowser("--js-flags=--no-opt,--no-maglev,--liftoff-only");

export function launchBrowser(...options: string[]): Promise<Browser> {
  return chromium.launch({
    executablePath: findBrowser(),
    args: [
      "--disable-gpu",
      "--disable-quic",
      "--no-first-run",
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
      // For each page, Chromium would load two of its own for the address bar and start a process for the next page: half
      // of all the work. This replaces Playwright's list of such features, of which only the first matters here.
      "--disable-features=PaintHolding,WebUIOmniboxPopup,WebUIOmniboxAimPopup,SpareRendererForSitePerProcess",
      ...options,
    ],
  });
}
