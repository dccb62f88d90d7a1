/**
 * What a new word costs on the call screen, early in a call and after ten thousand lines, in a build like the real one:
 *   npm run build:journeys && npx tsx scripts/bench/captions.mts
 */
import type {} from "#/src/platform/views/relay-call/demo/relay-call-demo";
import { launchBrowser, PHONE } from "../../tests/journeys/browser.ts";
import startService from "../../tests/journeys/service.mts";

const ROUNDS = 5;
const WORDS = 150;
const LENGTHS = [100, 10_000];

const stopService = await startService();
const browser = await launchBrowser();
const page = await browser.newPage(PHONE);
await page.goto(`${process.env.JOURNEY_URL}/gallery/relay-call`);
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
await browser.close();
await stopService?.();

for (const [lines, measured] of times) {
  const sorted = measured.toSorted((a, b) => a - b);
  const at = (share: number) => (sorted[Math.floor(sorted.length * share)] ?? 0).toFixed(2);
  console.log(`${lines} lines: median ${at(0.5)} ms, 95th percentile ${at(0.95)} ms`);
}
