import type { Page } from "playwright-core";
import { launchBrowser, PHONE } from "#/harness/browser";
import { createUser, signIn } from "#/harness/session";
import { limitedRow, type Row, timesRow } from "./times";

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
  /** Whether part of the list was drawn without its rows. */
  hasGap: boolean;
}

/** Moves the list from end to end at that speed, and looks at what each frame showed. */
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
      frames.push({ ms: now - last, hasGap: bottom - top - covered >= 1 });
      last = now;
    }
    list.scrollTop = 0;
    return frames;
  }, pxPerFrame);

/** A long call history flung from end to end, in a production build served at the address with its service. */
export async function measureRecentsScroll(address: string, rowCount = 1000): Promise<Row[]> {
  const browser = await launchBrowser();
  try {
    const context = await browser.newContext(PHONE);
    await signIn(context, await createUser());
    const page = await context.newPage();
    await page.route("**/calls/recent", (route) => route.fulfill({ json: history(rowCount) }));
    await page.goto(address);
    await page
      .getByRole("button", { name: /Chicago/ })
      .first()
      .waitFor();
    const rows: Row[] = [];
    // An ordinary quick fling, and the fastest that a phone allows.
    for (const [speed, mostGaps] of [
      [100, 2],
      [400, 25],
    ] as const) {
      const frames = await fling(page, speed);
      const gaps = frames.filter(({ hasGap }) => hasGap).length;
      const name = `${rowCount} recent calls flung by ${speed} px a frame`;
      rows.push(
        timesRow(
          `${name}: a frame`,
          frames.map(({ ms }) => ms),
        ),
        limitedRow(`${name}: frames with a gap`, (100 * gaps) / frames.length, mostGaps, "%"),
      );
    }
    return rows;
  } finally {
    await browser.close();
  }
}
