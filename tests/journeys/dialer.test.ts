import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import { button, phoneForEachTest } from "./phone";

const open = phoneForEachTest({ permissions: ["clipboard-read", "clipboard-write"] });

const field = (page: Page) => page.getByLabel("Dialed number");
const number = (page: Page) => field(page).inputValue();

async function openDialer(): Promise<Page> {
  const page = await open("/", await createUser());
  await showDialer(page);
  return page;
}

async function showDialer(page: Page): Promise<void> {
  await page.waitForURL(/recents|dialer/);
  await page.getByRole("tab", { name: "Dialer" }).tap();
  await button(page, "Call").waitFor();
}

async function dial(page: Page, keys: string): Promise<void> {
  for (const key of keys) await button(page, key).tap();
}

/** Presses the number where the given character stands, until the cursor shows. */
async function holdAt(page: Page, offset: number): Promise<void> {
  const { x, y } = await field(page).evaluate((input: HTMLInputElement, offset) => {
    const { font, letterSpacing } = getComputedStyle(input);
    const canvas = Object.assign(document.createElement("canvas").getContext("2d") as object, {
      font,
      letterSpacing,
    }) as CanvasRenderingContext2D;
    const { left, top, width, height } = input.getBoundingClientRect();
    const start = left + (width - canvas.measureText(input.value).width) / 2;
    return { x: start + canvas.measureText(input.value.slice(0, offset)).width, y: top + height / 2 };
  }, offset);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await expect.poll(() => field(page).evaluate((input) => input.style.caretColor)).toBe("auto");
  await page.mouse.up();
}

async function paste(page: Page, text: string): Promise<void> {
  await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
  await field(page).tap();
  await page.getByRole("menuitem", { name: "Paste" }).tap();
}

test("dials by touch and by keyboard, in the number's middle too", async () => {
  const page = await openDialer();
  await dial(page, "2125550143");
  expect(await number(page)).toBe("(212) 555-0143");
  await button(page, "Delete").tap();
  expect(await number(page)).toBe("(212) 555-014");

  await field(page).focus();
  await page.keyboard.type("7");
  expect(await number(page)).toBe("(212) 555-0147");

  await holdAt(page, "(212) 555".length);
  await dial(page, "9");
  expect((await number(page)).replace(/\D/g, "")).toBe("21255590147");
  await button(page, "Delete").tap();
  await button(page, "Delete").tap();
  await page.keyboard.type("68");
  expect((await number(page)).replace(/\D/g, "")).toBe("21255680147");
});

test("two thumbs type a number, each key before the one before it is let go", async () => {
  const page = await openDialer();
  const session = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchEnd", touchPoints: { id: number; x: number; y: number }[]) =>
    session.send("Input.dispatchTouchEvent", { type, touchPoints });
  const fingers = [];
  for (const [index, key] of [..."2125550143"].entries()) {
    const { x = 0, y = 0, width = 0, height = 0 } = (await button(page, key).boundingBox()) ?? {};
    fingers.push({ id: index % 2, x: x + width / 2, y: y + height / 2 });
    await touch("touchStart", fingers);
    if (fingers.length === 2) await touch("touchEnd", fingers.splice(0, 1));
  }
  await touch("touchEnd", []);
  await expect.poll(() => number(page)).toBe("(212) 555-0143");
});

test("pastes numbers out of any text, and copies them", async () => {
  const page = await openDialer();
  await paste(page, "Call me: 212.555.0143");
  await expect.poll(() => number(page)).toBe("(212) 555-0143");

  await paste(page, "no number");
  await page.getByText("Something went wrong").waitFor();
  expect(await number(page)).toBe("(212) 555-0143");

  await field(page).tap();
  await page.getByRole("menuitem", { name: "Copy" }).tap();
  await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe("(212) 555-0143");
});

test("offers a contact while its number is typed, and names it", async () => {
  const page = await openDialer();
  await dial(page, "917");
  await button(page, "Mom (917) 555-0112").tap();
  expect(await number(page)).toBe("+1 (917) 555-0112");
  await page.getByText("Mom Mobile").waitFor();
  await button(page, "Add Contact").waitFor({ state: "detached" });
});

test("an offered contact's short name keeps to one line, in a narrow window too", async () => {
  const page = await openDialer();
  await dial(page, "917555014");
  const name = button(page, /^Maya Torres/).getByText("Maya Torres", { exact: true });
  for (const [width, height] of [
    [412, 892],
    [320, 640],
  ] as const) {
    await page.setViewportSize({ width, height });
    await expect.poll(async () => (await name.boundingBox())?.height).toBeLessThan(25);
  }
});

test("saves an unknown number to the phone's contacts", async () => {
  const page = await openDialer();
  await dial(page, "2025550143");
  await button(page, "Add Contact").tap();
  await page.getByRole("menuitem", { name: "Create New Contact" }).tap();
  await page.getByLabel("First name").fill("Robin");
  await button(page, "Save").tap();
  await page.getByText("Robin Mobile").waitFor();
  await button(page, "Add Contact").waitFor({ state: "detached" });
});

test("calls the number, and later brings it back from the call history", async () => {
  const page = await openDialer();
  await dial(page, "2125550143");
  await button(page, "Call").tap();
  const called = () => page.evaluate(() => window.__phone.calls.list().calls[0]?.otherSideNumber);
  await expect.poll(called).toBe("+12125550143");
  await expect.poll(() => number(page)).toBe("");
  await page.evaluate(() => window.__phone.calls.end());

  await page.goto(new URL("/recents", page.url()).href);
  await page.getByRole("button", { name: /^Maya Torres, Outgoing call, Mavu · Work/ }).waitFor();
  await showDialer(page);
  await button(page, "Call").tap();
  await expect.poll(() => number(page)).toBe("+1 (212) 555-0143");
});

test("a call that nobody answered is the newest: redial brings back its number, and no other", async () => {
  const page = await openDialer();
  await expect
    .poll(() =>
      page.evaluate(() => window.__phone.line.endNextUnanswered("timeout")).then(() => "there", String),
    )
    .toBe("there");
  await dial(page, "2125550187");
  await button(page, "Call").tap();
  await button(page, "Dismiss").tap();
  await expect.poll(() => number(page)).toBe("");
  await button(page, "Call").tap();
  await expect.poll(() => number(page)).toBe("+1 (212) 555-0187");
});

test("says when there is no connection", async () => {
  const page = await openDialer();
  await page.context().setOffline(true);
  await button(page, "No internet connection").tap();
  await page.getByText("No internet connection", { exact: true }).waitFor();
  await page.context().setOffline(false);
  await button(page, "No internet connection").waitFor({ state: "detached" });
});
