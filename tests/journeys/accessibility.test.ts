import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import type axe from "axe-core";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import type {} from "#/src/platform/window/index.web";
import { button, phoneForEachTest } from "./phone";
import { openStep } from "./registration-step";

const MAYA = "+19175550142";
const AXE = await readFile(createRequire(import.meta.url).resolve("axe-core/axe.min.js"), "utf8");

const openPhone = phoneForEachTest({ reducedMotion: "reduce" });
const openDesktop = phoneForEachTest({ isMobile: false, hasTouch: false });

/** The serious accessibility faults of the screen, in the light and the dark scheme. */
async function findBarriers(page: Page): Promise<string[]> {
  const barriers: string[] = [];
  for (const colorScheme of ["light", "dark"] as const) {
    await page.emulateMedia({ colorScheme });
    await page.evaluate(AXE);
    const { violations } = await page.evaluate(() =>
      (globalThis as unknown as { axe: typeof axe }).axe.run({
        resultTypes: ["violations"],
        rules: {
          // The palette is given, also where its contrast is low.
          "color-contrast": { enabled: false },
          // A row is read as one sentence, in another order than its columns.
          "label-content-name-mismatch": { enabled: false },
        },
      }),
    );
    for (const { impact, id, nodes } of violations) {
      if (impact !== "serious" && impact !== "critical") continue;
      barriers.push(...nodes.map(({ html }) => `${colorScheme}, ${id}: ${html}`));
    }
  }
  return barriers;
}

async function talkToMaya(page: Page): Promise<void> {
  // Calls are started for a known user.
  await page.getByText("Harbor Bank").first().waitFor();
  await page.evaluate((number) => window.__phone.calls.start(number, "dialer"), MAYA);
  await page.evaluate(() => window.__phone.line.speed(10));
  await page.getByText("Call connected").first().waitFor();
  await page.evaluate(() => window.__phone.line.say("Good morning."));
  await page.getByText("Good morning.").first().waitFor();
}

const openOptions = (page: Page) => button(page, "Call options").click();

async function hangUp(page: Page): Promise<void> {
  await button(page, "End call").click();
  await page.getByRole("heading", { name: "Call Ended" }).waitFor();
}

const SCREENS: [path: string, sign: string | RegExp, ...steps: ((page: Page) => Promise<void>)[]][] = [
  ["/recents", "Maya Torres"],
  ["/contacts", "Adam Whitfield"],
  ["/dialer", "ABC"],
  ["/voicemail", "Maya Torres"],
  ["/settings", "Privacy"],
  [`/recents/contact/${encodeURIComponent(MAYA)}`, "Maya Torres"],
  [`/recents/call-history/${encodeURIComponent(MAYA)}`, "Missed"],
  ["/recents", "Good morning.", talkToMaya],
  ["/recents", "More options", talkToMaya, openOptions],
  ["/recents", "Call Ended", talkToMaya, hangUp],
  ["/settings/transcripts", "Here you'll see all your call transcripts."],
  ["/live-transcribe", "Start transcription"],
  ["/settings/privacy", "Privacy"],
  ["/settings/appearance", "Appearance"],
  ["/settings/default-provider", "Innocaption"],
  ["/rate-us", "Rate your experience"],
];

test.each(SCREENS)("%s with “%s” is open to everybody", async (path, sign, ...steps) => {
  const page = await openPhone(path, await createUser());
  for (const step of steps) await step(page);
  const isSeen = page.locator(":visible");
  await page.getByText(sign).or(page.getByLabel(sign)).and(isSeen).first().waitFor();
  expect(await findBarriers(page)).toEqual([]);
});

const STEPS = [
  "name-capture",
  "email",
  "communication-preference",
  "voice",
  "verify-identity",
  "birthday",
  "address",
  "ssn",
  "ip-cts-consent",
  "ip-relay-consent",
  "attribution",
  "permissions",
] as const;

test.each(STEPS)("the registration's step “%s” is open to everybody", async (step) => {
  const { page } = await openStep(openPhone, step);
  expect(await findBarriers(page)).toEqual([]);
});

/** What the keys reach from here on, until the page begins anew. */
async function walk(page: Page): Promise<string[]> {
  const reached: string[] = [];
  for (let count = 0; count < 60; count++) {
    await page.keyboard.press("Tab");
    // Behind its last control, the page itself has the focus.
    if (await page.evaluate(() => document.activeElement === document.body)) break;
    const name = await page.evaluate(() => {
      const focused = document.activeElement as HTMLElement;
      const isSeen = focused.checkVisibility({ visibilityProperty: true, opacityProperty: true });
      return `${isSeen ? "" : "hidden "}${focused.ariaLabel ?? focused.textContent}`;
    });
    if (reached.includes(name)) break;
    reached.push(name);
  }
  return reached;
}

test("the keyboard alone dials and calls, and reaches nothing of the tab that was left", async () => {
  const page = await openDesktop("/recents", await createUser());
  await page.getByText("Harbor Bank").first().waitFor();
  await page.getByRole("tab", { name: "Recents" }).focus();
  for (const key of ["ArrowRight", "ArrowRight", "Enter"]) await page.keyboard.press(key);
  const field = page.getByLabel("Dialed number");
  await field.and(page.locator(":focus")).waitFor();
  await page.keyboard.type("212555014");
  await page.keyboard.press("ArrowLeft");
  await page.keyboard.type("3");
  await expect.poll(() => field.inputValue()).toBe("(212) 555-0134");

  const reached = await walk(page);
  expect(reached).toContain("Call");
  expect(reached.filter((name) => /Harbor Bank|hidden/.test(name))).toEqual([]);

  await field.focus();
  await page.keyboard.press("Enter");
  await button(page, "End call").waitFor();
  expect(await page.getByRole("menuitem").count()).toBe(0);
  await expect.poll(() => page.evaluate(() => document.activeElement !== document.body)).toBe(true);
});

test("the keyboard goes on at the title of a page that it opened, and back where it was", async () => {
  const page = await openDesktop("/settings", await createUser());
  const row = page.getByTestId("settings-appearance");
  await row.focus();
  await page.keyboard.press("Enter");
  await page.getByRole("heading", { name: "Appearance" }).and(page.locator(":focus")).waitFor();
  await page.goBack();
  await row.and(page.locator(":focus")).waitFor();
});

test("no name and no number is cut in a narrow window with large letters", async () => {
  const page = await openPhone("/recents", await createUser());
  await page.getByText("Harbor Bank").first().waitFor();
  await page.setViewportSize({ width: 320, height: 640 });
  await page.evaluate(() => window.__phone.window.set({ fontScale: 2 }));
  for (const [tab, names] of [
    ["Recents", ["(833) 555-0163", "Maya Torres", "Lakeside Clinic"]],
    ["Contacts", ["Adam Whitfield", "Alice Nguyen"]],
    ["Voicemail", ["(312) 555-0107", "Maya Torres"]],
  ] as const) {
    await page.getByRole("tab", { name: tab }).tap();
    for (const name of names) {
      const text = page.getByText(name, { exact: true }).and(page.locator(":visible")).first();
      const missing = () => text.evaluate((line) => line.scrollWidth - line.clientWidth);
      await expect.poll(missing, { message: `${tab}, ${name}` }).toBe(0);
    }
  }
});
