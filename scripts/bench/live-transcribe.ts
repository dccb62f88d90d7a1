import { launchBrowser, PHONE } from "#/harness/browser";
import { createUser, signIn } from "#/harness/session";
import type {} from "#/src/platform/speech-recogniser/room";
import { growthRow, type Row, timesRow } from "./times";

/** What is said in an hour without a pause. */
const SENTENCES = 900;
const SENTENCE = "So we took the early train to the coast.";
const WORDS = 200;
/** How much slower a word may get within an hour: a user who reads along for an evening must not notice it. */
const MOST_GROWTH = 1.5;

/** The time that a new word takes in live transcribe, at its start and after an hour. */
export async function measureLiveTranscribe(address: string): Promise<Row[]> {
  const browser = await launchBrowser();
  try {
    const context = await browser.newContext(PHONE);
    await signIn(context, await createUser());
    const page = await context.newPage();
    await page.goto(`${address}/live-transcribe`);
    await page.getByRole("button", { name: "Start transcription" }).click();
    await page.waitForFunction(() => window.__phone?.room?.isListening());
    await page.evaluate(() => window.__phone.room.talk(false));

    const hear = (count: number) =>
      page.evaluate(
        async ([times, transcript]) => {
          for (let index = 0; index < times; index++)
            window.__phone.room.emit("result", { results: [{ transcript }], isFinal: true });
          // Until all of it is drawn and saved.
          await new Promise((resolve) => setTimeout(resolve, 3000));
        },
        [count, SENTENCE] as const,
      );
    const measureWords = () =>
      page.evaluate(async (words) => {
        const view = document.querySelector('[data-testid="live-transcript"]') as HTMLElement;
        const times: number[] = [];
        for (let word = 0; word < words; word++) {
          const transcript = `And then ${"we went on ".repeat(1 + (word % 8))}`;
          const start = performance.now();
          window.__phone.room.emit("result", { results: [{ transcript }], isFinal: false });
          await Promise.resolve();
          // The layout is part of what the word costs.
          if (view.scrollHeight > 0) times.push(performance.now() - start);
          await new Promise((resolve) => setTimeout(resolve));
        }
        window.__phone.room.emit("result", { results: [{ transcript: "" }], isFinal: true });
        return times;
      }, WORDS);

    await hear(10);
    // The first words warm the engine up.
    await measureWords();
    const atOnce = await measureWords();
    await hear(SENTENCES);
    const afterAnHour = await measureWords();
    return [
      timesRow("a spoken word in live transcribe, at its start", atOnce),
      timesRow("a spoken word in live transcribe, after an hour", afterAnHour),
      growthRow("a spoken word in live transcribe: growth over an hour", atOnce, afterAnHour, MOST_GROWTH),
    ];
  } finally {
    await browser.close();
  }
}
