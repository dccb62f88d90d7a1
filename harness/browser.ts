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

export function launchBrowser(): Promise<Browser> {
  return chromium.launch({
    executablePath: findBrowser(),
    args: [
      "--disable-gpu",
      "--disable-quic",
      "--no-first-run",
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
      // For each page, Chromium would load two of its own for the address bar, at a third of all the work. This replaces
      // Playwright's list of such features, of which only the first matters here.
      "--disable-features=PaintHolding,WebUIOmniboxPopup,WebUIOmniboxAimPopup",
    ],
  });
}
