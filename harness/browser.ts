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
    ],
  });
}
