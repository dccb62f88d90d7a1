import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/hardware-back/index.web";
import type {} from "#/src/platform/keyboard/index.web";
import type {} from "#/src/platform/rtc/controls";
import { button, callIn, phoneForEachTest, setLinePace, talkTo } from "./phone";

const MAYA = "+19175550142";

const open = phoneForEachTest();

const sheet = (page: Page) => page.getByRole("dialog");
const heading = (page: Page, name: string) => page.getByRole("heading", { name, exact: true });
const goBack = (page: Page) => page.evaluate(() => window.__phone.hardwareBack.press());
const rejectNext = (page: Page, method: "invite" | "language") =>
  page.evaluate((what) => window.__phone.line.rejectNext(what), method);

const title = (page: Page) =>
  page.evaluate(() => {
    const { activeCallId, calls } = window.__phone.calls.list();
    return calls.find(({ id }) => id === activeCallId)?.title;
  });

/** On the line with Maya, who only says what she is told to. */
async function talkToMaya(): Promise<Page> {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await talkTo(page, MAYA);
  await setLinePace(page, 10);
  return page;
}

test("captions grow while their size is chosen, and whoever was typing types on", async () => {
  const page = await talkToMaya();
  await page.evaluate(() => window.__phone.line.say("Good morning."));
  const caption = page.getByText("Good morning.", { exact: true }).first();
  const fontSize = () => caption.evaluate((text) => getComputedStyle(text).fontSize);
  await expect.poll(fontSize).toBe("22px");

  const composer = page.getByLabel("Message input");
  const hasFocus = () => composer.evaluate((field) => field === document.activeElement);
  await composer.click();
  await page.keyboard.type("Half a sen");
  await button(page, "Call options").click();
  await heading(page, "More options").waitFor();
  await expect.poll(hasFocus).toBe(false);

  const slider = page.getByRole("slider", { name: "Font size" });
  await slider.click({ position: { x: 2, y: 22 }, delay: 700 });
  await expect.poll(fontSize).toBe("15px");

  await page.getByRole("switch", { name: "Enable captions" }).click();
  await page.getByText("Captions are disabled").waitFor();

  await button(page, "Add participant").click();
  await button(page, "Open dialer").click();
  await button(page, "Back").click();
  await heading(page, "Add participant").waitFor();
  await goBack(page);
  await sheet(page).waitFor({ state: "detached" });
  await expect.poll(hasFocus).toBe(true);
  await page.keyboard.type("tence");
  expect(await composer.inputValue()).toBe("Half a sentence");
});

test.each([
  [412, 892],
  [320, 640],
])(
  "what is said while the options are open stands above them, in a window of %s × %s",
  async (width, height) => {
    const page = await talkToMaya();
    await page.setViewportSize({ width, height });
    const say = (text: string) => page.evaluate((words) => window.__phone.line.say(words), text);
    for (let count = 1; count <= 8; count++) await say(`This is what I wanted to tell you, number ${count}.`);
    await button(page, "Call options").click();
    await heading(page, "More options").waitFor();
    await say("It is at half past nine.");

    const words = page.getByText("It is at half past nine.", { exact: true }).first();
    const name = page.getByLabel(/^Call details/);
    const isBetween = async () => {
      const [above, at, below] = await Promise.all(
        [name, words, sheet(page)].map((each) => each.boundingBox()),
      );
      return above && at && below && above.y + above.height <= at.y && at.y + at.height <= below.y;
    };
    await expect.poll(isBetween).toBe(true);
    // Larger letters push nothing under the sheet.
    await page.getByRole("slider", { name: "Font size" }).press("ArrowRight");
    await expect.poll(isBetween).toBe(true);
  },
);

test.each(["no-preference", "reduce"] as const)(
  "the words stand still while the options take the keyboard's place, and it theirs; motion: %s",
  async (reducedMotion) => {
    const page = await talkToMaya();
    await page.emulateMedia({ reducedMotion });
    await page.evaluate(() => window.__phone.line.say("Good morning."));
    const words = page.getByText("Good morning.", { exact: true }).first();
    await page.getByLabel("Message input").click();
    await page.evaluate(() => window.__phone.keyboard.show());
    const bottom = () => words.evaluate((text) => text.getBoundingClientRect().bottom);
    await expect.poll(bottom).toBeLessThan(450);
    const before = await bottom();
    await words.evaluate((text) => {
      const look = () => {
        const { bottom } = text.getBoundingClientRect();
        text.dataset.lowest = String(Math.max(bottom, Number(text.dataset.lowest ?? 0)));
        requestAnimationFrame(look);
      };
      look();
    });
    await button(page, "Call options").click();
    await heading(page, "More options").waitFor();
    await page.waitForTimeout(1000);
    await button(page, "Close more options").click();
    await page.evaluate(() => window.__phone.keyboard.show());
    await sheet(page).waitFor({ state: "detached" });
    await page.waitForTimeout(1000);
    const lowest = await words.evaluate((text) => Number(text.dataset.lowest));
    expect(lowest - before).toBeLessThan(30);
  },
);

test("the call goes on in a language found by its name; a refusal is told", async () => {
  const page = await talkToMaya();
  await button(page, "Call options").click();
  await button(page, "Call language").click();
  await page.getByLabel("Search languages").fill(" SPA");
  await expect
    .poll(() =>
      sheet(page)
        .getByText(/\(.+\)$/)
        .allTextContents(),
    )
    .toEqual(["Spanish (US)", "Spanish (Spain)"]);
  await rejectNext(page, "language");
  await button(page, "Spanish (US)").click();
  await page.getByText("Couldn't switch to Spanish (US). Please try again.").waitFor();

  // The page is there again, for another try.
  await button(page, "Spanish (US)").click();
  await page.getByText("Language changed to Spanish (US)").first().waitFor();
  await heading(page, "More options").waitFor();
  await sheet(page).getByText("Spanish (US)").waitFor();
});

test("others join by contact and by number; one who can't be reached is not left on the call", async () => {
  const page = await talkToMaya();
  const addParticipant = async (way: string) => {
    await button(page, "Call options").click();
    await button(page, "Add participant").click();
    await button(page, way).click();
  };

  await addParticipant("Open contacts");
  await page.getByLabel("Search", { exact: true }).fill("whit");
  await button(page, "Call Adam Whitfield").click();
  await sheet(page).waitFor({ state: "detached" });
  await expect.poll(() => title(page)).toBe("Maya Torres, Adam Whitfield");

  await addParticipant("Open dialer");
  expect(await button(page, "Call").isDisabled()).toBe(true);
  for (const key of "6465550151") await button(page, key).click();
  expect(await page.getByLabel("Phone number").inputValue()).toBe("(646) 555-0151");
  await button(page, "Call").click();
  await expect.poll(() => title(page)).toBe("Maya Torres, Adam Whitfield, Elena Petrova");

  await rejectNext(page, "invite");
  await addParticipant("Open contacts");
  await button(page, "Call Amir Haddad").click();
  await page.getByText("Couldn't add Amir Haddad. Please try again.").waitFor();
  expect(await title(page)).toBe("Maya Torres, Adam Whitfield, Elena Petrova");
});

test("a second caller has a banner above the options, which stay closed once another call was answered", async () => {
  const page = await talkToMaya();
  await button(page, "Call options").click();
  await heading(page, "More options").waitFor();
  await callIn(page, "+13125550107");
  const banner = page.getByTestId("incoming-call-banner");
  await banner.getByText("Lakeside Clinic").waitFor();
  await button(page, "Add participant").click({ trial: true });
  await banner.getByRole("button", { name: "Answer" }).click();
  await page.getByText("Maya Torres is on hold").waitFor();
  await sheet(page).waitFor({ state: "detached" });

  await page.evaluate(() => window.__phone.line.hangUp());
  await expect.poll(() => title(page)).toBe("Maya Torres");
  await page.waitForTimeout(500);
  expect(await sheet(page).count()).toBe(0);
});
