import type { Page } from "playwright-core";
import { launchBrowser, PHONE } from "#/harness/browser";
import { createUser, signIn } from "#/harness/session";
import { type Row, timesRow } from "./times";

const NUMBER = "2125550143";

/** Times each touch in the page itself, from the lifted finger to the frame that shows the changed number. */
async function timeTouches(page: Page): Promise<() => Promise<number[]>> {
  await page.evaluate(() => {
    const field = document.querySelector<HTMLInputElement>('[aria-label="Dialed number"]');
    const touches: number[] = [];
    document.addEventListener(
      "touchend",
      async () => {
        const start = performance.now();
        const before = field?.value;
        do await new Promise(requestAnimationFrame);
        while (field?.value === before);
        // This task runs once the frame is drawn.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => touches.push(performance.now() - start);
        port2.postMessage(null);
      },
      true,
    );
    Object.assign(window, { touches });
  });
  return () => page.evaluate(() => (window as unknown as { touches: number[] }).touches);
}

/**
 * The time from a key on the dialer to its digit on the screen, in a production build served at the address together
 * with the local service. Waiting for the next frame alone takes up to 16.7 ms.
 */
export async function measureDialerKey(address: string, rounds = 10): Promise<Row> {
  const browser = await launchBrowser();
  try {
    const context = await browser.newContext(PHONE);
    await signIn(context, await createUser());
    const page = await context.newPage();
    await page.goto(address);
    await page.waitForURL("**/recents");
    await page.getByRole("tab", { name: "Dialer" }).tap();
    const key = (name: string) => page.getByRole("button", { name, exact: true });
    await key("Call").waitFor();

    const readTouches = await timeTouches(page);
    for (let round = 0; round < rounds; round++) {
      for (const digit of NUMBER) await key(digit).tap();
      for (const _digit of NUMBER) await key("Delete").tap();
    }
    return timesRow("a key of the dialer to its digit", await readTouches());
  } finally {
    await browser.close();
  }
}
