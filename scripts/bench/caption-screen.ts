import { launchBrowser, PHONE } from "#/harness/browser";
import type {} from "#/src/features/calls/screen/demo/relay-call-demo";
import { growthRow, type Row, timesRow } from "./times";

const ROUNDS = 5;
const WORDS = 150;
const LENGTHS = [100, 10_000];

/** What a new word costs on the call screen, early in a call and after hours. */
export async function measureCaptionScreen(address: string): Promise<Row[]> {
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage(PHONE);
    await page.goto(`${address}/gallery/relay-call`);
    await page.waitForFunction(() => window.__phone?.relayCallDemo);

    const times = new Map<number, number[]>(LENGTHS.map((lines) => [lines, []]));
    for (let round = 0; round <= ROUNDS; round++) {
      for (const lines of LENGTHS) {
        const measured = await page.evaluate(
          ([lines, words]) => {
            window.__phone.relayCallDemo.start(lines);
            return window.__phone.relayCallDemo.measure(words);
          },
          [lines, WORDS] as const,
        );
        // The first round warms the engine up.
        if (round > 0) times.get(lines)?.push(...measured);
      }
    }
    const [early = [], late = []] = times.values();
    return [
      ...[...times].map(([lines, measured]) =>
        timesRow(`a spoken word on the call screen, at line ${lines}`, measured),
      ),
      growthRow("a spoken word on the call screen: growth from the first to the second", early, late, 2),
    ];
  } finally {
    await browser.close();
  }
}
