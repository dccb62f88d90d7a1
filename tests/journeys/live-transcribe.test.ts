import type { Page } from "playwright-core";
import { expect, it } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/db/provider";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/accelerometer/index.web";
import type {} from "#/src/platform/linking/index.web";
import type {} from "#/src/platform/speech-recogniser/room";
import { callIn, phoneForEachTest } from "./phone";

const open = phoneForEachTest();

const say = (page: Page, sentence: string, options?: { unfinished: boolean }) =>
  page.evaluate(([text, how]) => window.__phone.room.say(text, how), [sentence, options] as const);

/** Whether that text stands on the screen, above the bar and an open drawer. */
const isRead = (page: Page, text: string) =>
  page.evaluate((wanted) => {
    const view = document.querySelector('[data-testid="live-transcript"]') as HTMLElement;
    const walker = document.createTreeWalker(view, NodeFilter.SHOW_TEXT);
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const start = node.nodeValue?.lastIndexOf(wanted) ?? -1;
      if (start === -1) continue;
      const range = document.createRange();
      range.setStart(node, start);
      range.setEnd(node, start + wanted.length);
      const [words, frame] = [range.getBoundingClientRect(), view.getBoundingClientRect()];
      const drawer = document.querySelector('[role="dialog"]')?.getBoundingClientRect();
      return words.top >= frame.top && words.bottom <= Math.min(frame.bottom, drawer?.top ?? Infinity);
    }
    return false;
  }, text);

/** Every line of the user's saved visits, the newest visit first. */
const savedLines = (page: Page, userId: string) =>
  page.evaluate(async (user) => {
    const { ltSessionsRepo, ltMessagesRepo } = window.__phone.database;
    const sessions = await ltSessionsRepo.getByUser(user);
    const lines = await Promise.all(sessions.map(({ uid }) => ltMessagesRepo.getBySession(uid)));
    return lines.map((rows) => rows.map(({ text }) => text));
  }, userId);

const isListening = (page: Page) => page.evaluate(() => window.__phone.room.isListening());

async function startListening(page: Page): Promise<void> {
  await page.getByRole("button", { name: "Live Transcribe" }).click();
  await page.evaluate(() => {
    window.__phone.room.talk(false);
    window.__phone.room.pace(30);
  });
  await page.getByRole("button", { name: "Start transcription" }).click();
  await page.getByText("Listening").waitFor();
}

it("reads the room to somebody who can't hear it, and keeps what was said", async () => {
  const page = await open("/recents", await createUser());
  const profile = await page.waitForResponse((response) => response.url().endsWith("/users/me"));
  const { id } = (await profile.json()) as { id: string };
  await startListening(page);

  for (let count = 1; count <= 12; count++)
    await say(page, `This is the sentence number ${count} of a long evening with the family.`);
  await expect.poll(() => isRead(page, "number 12 of a long")).toBe(true);

  // The recogniser ends by itself, and somebody goes on talking.
  await page.evaluate(() => window.__phone.room.end());
  await expect.poll(() => page.evaluate(() => window.__phone.room.isListening())).toBe(true);
  await say(page, "And then the lights went out.");
  await expect.poll(() => isRead(page, "lights went out")).toBe(true);

  // A reader who has scrolled up stays there until they ask for the newest words.
  await page.getByTestId("live-transcript").hover();
  await page.mouse.wheel(0, -700);
  await expect.poll(() => isRead(page, "number 6 of a long")).toBe(true);
  await say(page, "Somebody looks for a candle.");
  expect(await isRead(page, "number 6 of a long")).toBe(true);
  await page.getByRole("button", { name: "Scroll to bottom" }).click();
  await expect.poll(() => isRead(page, "looks for a candle")).toBe(true);
  await page.getByRole("button", { name: "Type message" }).click();
  await page.getByRole("textbox", { name: "Message input" }).click();
  await expect.poll(() => isRead(page, "looks for a candle")).toBe(true);
  await page.goBack();

  await say(page, "Did you find the", { unfinished: true });
  await expect.poll(async () => (await savedLines(page, id))[0]?.at(-1)).toBe("Did you find the");
  // The app is gone in the middle of the sentence.
  await page.reload();
  await page.waitForFunction(() => window.__phone?.database);
  // Live transcribe opens again and listens on, in a visit of its own.
  const visit = (await savedLines(page, id)).find((lines) => lines.includes("Did you find the"));
  expect(visit).toHaveLength(15);
  expect(visit?.slice(-3)).toEqual([
    "And then the lights went out.",
    "Somebody looks for a candle.",
    "Did you find the",
  ]);
});

it("listens to nobody unseen: behind a call or another app it pauses, and where a link leads elsewhere it ends", async () => {
  const page = await open("/recents", await createUser());
  await startListening(page);
  await say(page, "Dinner is ready.");

  await callIn(page, "+19175550142");
  await page.getByRole("button", { name: "Answer", exact: true }).click();
  await page.getByText("Call connected").first().waitFor();
  await expect.poll(() => isListening(page)).toBe(false);
  await page.evaluate(() => window.__phone.calls.end());
  await page.getByRole("button", { name: "Dismiss", exact: true }).click();
  await expect.poll(() => isListening(page)).toBe(true);
  await say(page, "Who was that?");
  await expect.poll(() => isRead(page, "Dinner is ready. Who was that?")).toBe(true);

  await page.evaluate(() => window.__phone.appState.set("background"));
  await expect.poll(() => isListening(page)).toBe(false);
  await page.evaluate(() => window.__phone.appState.set("active"));
  await expect.poll(() => isListening(page)).toBe(true);

  await page.evaluate(() => window.__phone.linking.receive("mavu://recents"));
  await page.waitForURL(/\/recents/);
  await expect.poll(() => isListening(page)).toBe(false);
  await expect.poll(() => page.getByRole("tablist").count()).toBe(1);
  await page.getByText("Dinner is ready.").waitFor({ state: "detached" });
});

it("a shake clears what was typed, and Undo brings it back", async () => {
  const page = await open("/live-transcribe", await createUser());
  await page.getByRole("button", { name: "Type message" }).click();
  const field = page.getByRole("textbox", { name: "Message input" });
  await field.fill("Two coffees, please");
  await page.evaluate(() => window.__phone.motion.shake());
  await expect.poll(() => field.inputValue()).toBe("");
  await page.getByRole("button", { name: "Undo clear" }).tap();
  await expect.poll(() => field.inputValue()).toBe("Two coffees, please");
});
