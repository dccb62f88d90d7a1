import { launchBrowser, PHONE } from "#/harness/browser";
import { startNetwork } from "#/harness/network";
import { createUser, signIn } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import { steerService } from "../../server/steer";
import { limitedRow, type Row } from "./times";

const CAPTIONS = 1000;
const CUTS = 25;
const CUT_MS = 100;
const PATIENCE_S = 60;

/** Whether the captions of a long talk arrive completely over a network that breaks every second. */
export async function measureLine(address: string): Promise<Row[]> {
  const user = await createUser();
  const { line } = steerService(address);
  const network = await startNetwork(address);
  const browser = await launchBrowser();
  try {
    const context = await browser.newContext(PHONE);
    await signIn(context, user);
    const page = await context.newPage();
    await page.goto(`${network.address}/dialer`);
    await page.waitForFunction(() =>
      window.__phone?.line?.quiet().then(
        () => true,
        () => false,
      ),
    );
    await page.evaluate(() => window.__phone.calls.start("+19175550142", "dialer"));
    const transcript = () =>
      page.evaluate(() =>
        window.__phone.calls.list().calls[0]?.transcript.filter((text) => text.startsWith("Line ")),
      );
    await page.getByText("Call connected").first().waitFor();

    for (let cut = 0; cut < CUTS; cut++) {
      await line(user, { do: "flood", count: CAPTIONS / CUTS / 2 });
      await wait(1000 - CUT_MS);
      network.cut();
      await line(user, { do: "flood", count: CAPTIONS / CUTS / 2 });
      await wait(CUT_MS);
      network.mend();
    }
    let heard: string[] = [];
    for (let second = 0; second < PATIENCE_S && heard.length < CAPTIONS; second++) {
      await wait(1000);
      heard = (await transcript()) ?? [];
    }
    const numbers = heard.map((text) => Number(text.split(" ")[1]));
    const expected = Array.from({ length: CAPTIONS }, (_, index) => (index % (CAPTIONS / CUTS / 2)) + 1);
    const wrong = expected.filter((number, index) => numbers[index] !== number).length;
    return [
      limitedRow(`of ${CAPTIONS} captions with a cut every second: lost or misplaced`, wrong, 0, "lines"),
      limitedRow(
        `of ${CAPTIONS} captions with a cut every second: said twice`,
        Math.max(0, heard.length - CAPTIONS),
        0,
        "lines",
      ),
    ];
  } finally {
    await browser.close();
    network.close();
  }
}
