import type { Page } from "playwright-core";
import { launchBrowser, PHONE } from "../../tests/journeys/browser";
import { createUser, signIn } from "../../tests/journeys/session";

const NUMBER = "2125550143";

interface Touch {
  ms: number;
  frames: number;
}

/** Times each touch in the page itself, from the lifted finger to the frame that shows the changed number. */
async function timeTouches(page: Page): Promise<() => Promise<Touch[]>> {
  await page.evaluate(() => {
    const field = document.querySelector<HTMLInputElement>('[aria-label="Dialed number"]');
    const touches: Touch[] = [];
    document.addEventListener(
      "touchend",
      async () => {
        const start = performance.now();
        const before = field?.value;
        let frames = 0;
        do {
          await new Promise(requestAnimationFrame);
          frames++;
        } while (field?.value === before);
        // This task runs once the frame is drawn.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => touches.push({ ms: performance.now() - start, frames });
        port2.postMessage(null);
      },
      true,
    );
    Object.assign(window, { touches });
  });
  return () => page.evaluate(() => (window as unknown as { touches: Touch[] }).touches);
}

/**
 * A key on the dialer to its digit on the screen, in a production build served at the address together with the
 * local service. Waiting for the frame itself takes up to 16.7 ms.
 */
export async function measureDialerKey(address: string, rounds = 10) {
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
    const touches = await readTouches();
    const times = touches.map(({ ms }) => ms).toSorted((a, b) => a - b);
    const at = (share: number) => times[Math.floor(times.length * share)] ?? Number.NaN;
    return {
      touches: touches.length,
      inNextFrame: touches.filter(({ frames }) => frames === 1).length,
      medianMs: at(0.5),
      slowMs: at(0.95),
    };
  } finally {
    await browser.close();
  }
}
