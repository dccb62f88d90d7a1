import type { ElementHandle, Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/screen/demo/relay-call-demo";
import { phoneForEachTest } from "./phone";

const open = phoneForEachTest();

/** A made-up call with so many lines, which the page's controls go on with. */
async function openCall(lines: number): Promise<Page> {
  const page = await open("/gallery/relay-call", await createUser());
  await page.waitForFunction(() => window.__phone?.relayCallDemo);
  await page.evaluate((count) => window.__phone.relayCallDemo.start(count), lines);
  return page;
}

const say = (page: Page, words: number) =>
  page.evaluate((count) => window.__phone.relayCallDemo.measure(count), words);

/** The line in the middle of the transcript. */
async function findReadLine(page: Page): Promise<ElementHandle<Element>> {
  const found = await page.evaluateHandle(() => {
    // Between two lines, the next one is meant.
    for (let y = 300; y < 500; y += 10) {
      const element = document.elementFromPoint(60, y);
      if (element?.textContent && element.childElementCount === 0) return element;
    }
    return null;
  });
  const line = found.asElement();
  if (!line) throw new Error("Nothing to read");
  return line;
}

const topOf = (line: ElementHandle<Element>) =>
  line.evaluate((element) => element.getBoundingClientRect().top);

/** Where the line comes to rest. */
async function restingPlace(line: ElementHandle<Element>): Promise<number> {
  let before = Number.NaN;
  const hasMoved = async () => {
    const last = before;
    before = await topOf(line);
    return before !== last;
  };
  await expect.poll(hasMoved).toBe(false);
  return before;
}

const newestButton = (page: Page) => page.getByRole("button", { name: "Newest captions" });

/** The transcript is what scrolls and isn't a field. */
const distanceToNewest = (page: Page) =>
  page.evaluate(() => {
    const scrolls = (element: Element) =>
      element.tagName !== "TEXTAREA" && getComputedStyle(element).overflowY === "auto";
    const view = [...document.querySelectorAll("*")].filter(scrolls).at(-1);
    // Not `scrollHeight`, which may keep what a glide has added to it.
    const height = view?.firstElementChild?.getBoundingClientRect().height;
    return view && height ? Math.round(height - view.clientHeight - view.scrollTop) : undefined;
  });

async function scrollUp(page: Page, distance: number) {
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, -distance);
}

test("keeps the newest words in view, and a reader's place once they scroll up", async () => {
  const page = await openCall(300);
  await say(page, 80);
  await expect.poll(() => distanceToNewest(page)).toBe(0);
  expect(await newestButton(page).count()).toBe(0);

  await scrollUp(page, 1000);
  await newestButton(page).waitFor();
  const read = await findReadLine(page);
  const place = await restingPlace(read);
  await say(page, 200);
  expect(Math.abs((await topOf(read)) - place)).toBeLessThanOrEqual(1);

  await newestButton(page).click();
  await expect.poll(() => distanceToNewest(page)).toBe(0);
  await page.evaluate(() => window.__phone.keyboard.show(300));
  await say(page, 20);
  await expect.poll(() => distanceToNewest(page)).toBe(0);
});

test("holds the lines still while the newest words are revised", async () => {
  const page = await openCall(40);
  const read = await findReadLine(page);
  const hear = (text: string, isFinal = false) =>
    page.evaluate(([words, final]) => window.__phone.relayCallDemo.hear(words, final), [
      text,
      isFinal,
    ] as const);
  await hear("It is going to take two lines when it is heard at first");
  const place = await restingPlace(read);
  await hear("It takes two lines");
  expect(await restingPlace(read)).toBe(place);
  await hear("It takes one line.", true);
  expect(await restingPlace(read)).toBe(place);
});

test("leads back to the first word of a long call, without a jump", async () => {
  const page = await openCall(160);
  const first = page.getByText("Call connected");
  for (let step = 0; step < 200 && (await first.count()) === 0; step++) {
    const read = await findReadLine(page);
    const before = await topOf(read);
    await scrollUp(page, 200);
    await expect.poll(async () => Math.round((await topOf(read)) - before)).toBe(200);
  }
  await first.waitFor();
  await newestButton(page).click();
  await expect.poll(() => distanceToNewest(page)).toBe(0);
});

test("leaves a half-typed message alone, whatever happens in the call", async () => {
  const page = await openCall(20);
  const field = page.getByLabel("Message input");
  await field.click();
  const typing = page.keyboard.type("I'd like to know the price first.", { delay: 20 });
  await Promise.all([typing, say(page, 40)]);
  await page.getByLabel("mute", { exact: true }).click();
  await page.evaluate(() => window.__phone.relayCallDemo.set({ callState: "connecting", title: "Ada, Ben" }));
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(true);

  await page.getByLabel("keypad input action").click();
  await page.getByLabel("5", { exact: true }).click();
  await page.getByLabel("keyboard input action").click();
  expect(await field.inputValue()).toBe("I'd like to know the price first.");
  const events = await page.evaluate(() => window.__phone.relayCallDemo.events);
  expect(events).toContainEqual(["onSendDtmfDigit", { digit: "5" }]);
});

test("says each caption once to a screen reader, when its words have settled", async () => {
  const page = await openCall(14);
  const announced = await page.evaluate(async () => {
    const region = [...document.querySelectorAll("#root [aria-live=polite]")].at(-1);
    const said: string[] = [];
    if (region) {
      const watch = new MutationObserver(() => said.push(region.textContent));
      watch.observe(region, { childList: true, characterData: true, subtree: true });
    }
    await window.__phone.relayCallDemo.measure(16);
    // What was said is taken away again.
    return said.filter(Boolean);
  });
  expect(announced).toEqual(["Good morning, Lakeside Medical, this is Ada.", "How can I help you today?"]);
});
