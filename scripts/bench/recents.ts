import type { Page } from "playwright-core";
import { launchBrowser, PHONE } from "../../tests/journeys/browser";
import { createUser, signIn } from "../../tests/journeys/session";

const HOUR_MS = 3_600_000;

const history = (length: number) =>
  Array.from({ length }, (_, index) => ({
    phone_number: `+1212555${String(index).padStart(4, "0")}`,
    calls: [
      {
        call_sid: `call-${index}`,
        direction: index % 3 ? "inbound" : "outbound-api",
        start_time: new Date(Date.now() - index * HOUR_MS).toISOString(),
        duration: 60,
        missed_call: index % 5 === 0,
        spam: index % 50 === 0,
        valid_forwarding: false,
        other_side_city: "CHICAGO",
        other_side_state: "IL",
      },
    ],
  }));

interface Frame {
  ms: number;
  /** How much of the list's height showed no row. */
  blankPx: number;
}

/** Scrolls at that speed from end to end, as after a flick, and looks at what each frame showed. */
const fling = (page: Page, pxPerFrame: number) =>
  page.evaluate(async (speed) => {
    const list = document.querySelector('[data-testid="recents-list"]') as HTMLElement;
    const frames: Frame[] = [];
    let last = await new Promise<number>(requestAnimationFrame);
    while (list.scrollTop + list.clientHeight < list.scrollHeight - 1) {
      list.scrollTop += speed;
      const now = await new Promise<number>(requestAnimationFrame);
      const { top, bottom } = list.getBoundingClientRect();
      const rows = [...list.querySelectorAll('[role="listitem"]')].map((row) => row.getBoundingClientRect());
      const covered = rows.reduce(
        (sum, row) => sum + Math.max(0, Math.min(row.bottom, bottom) - Math.max(row.top, top)),
        0,
      );
      frames.push({ ms: now - last, blankPx: Math.round(bottom - top - covered) });
      last = now;
    }
    list.scrollTop = 0;
    return frames;
  }, pxPerFrame);

/**
 * A long call history flung from end to end, in a production build served at the address together with the local
 * service. A fast finger moves a list by about 100 px a frame.
 */
export async function measureRecentsScroll(
  address: string,
  { rows = 1000, speeds = [50, 100, 400, 2000] } = {},
) {
  const browser = await launchBrowser();
  try {
    const context = await browser.newContext(PHONE);
    await signIn(context, await createUser());
    const page = await context.newPage();
    await page.route("**/calls/recent", (route) => route.fulfill({ json: history(rows) }));
    await page.goto(address);
    await page
      .getByRole("button", { name: /Chicago/ })
      .first()
      .waitFor();
    const results = [];
    for (const speed of speeds) {
      const frames = await fling(page, speed);
      const times = frames.map(({ ms }) => ms).toSorted((a, b) => a - b);
      const at = (share: number) => times[Math.floor(times.length * share)] ?? Number.NaN;
      results.push({
        pxPerFrame: speed,
        frames: frames.length,
        blankFrames: frames.filter(({ blankPx }) => blankPx > 0).length,
        medianFrameMs: at(0.5),
        slowFrameMs: at(0.95),
        slowestFrameMs: at(0.999),
      });
    }
    return results;
  } finally {
    await browser.close();
  }
}
