import type { Locator, Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import { button, callIn, phoneForEachTest, pressOn, quietenLine, talkTo } from "./phone";
import { openStep } from "./registration-step";

const MAYA = "+19175550142";

const open = phoneForEachTest();

const confirmPlace = (page: Page) => page.getByTestId("call.preflight.emergency-location.confirm");

async function tapAll(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) await button(page, name).tap();
}

async function add(page: Page, number: string): Promise<void> {
  await talkTo(page, MAYA);
  await tapAll(page, "Call options", "Add participant", "Open dialer", ...number);
}

async function write(page: Page): Promise<void> {
  await talkTo(page, MAYA);
  await page.getByLabel("Message input").tap();
  await page.keyboard.type("Once.");
}

async function introduce(page: Page): Promise<void> {
  await write(page);
  await tapAll(page, "Send message");
  // After this time, a press at the same place counts again.
  await page.waitForTimeout(2500);
}

/** The calls that live, and what the user has said in them. */
const listCalls = (page: Page) =>
  page.evaluate(() =>
    window.__phone.calls
      .list()
      .calls.filter(({ state }) => state !== "ended")
      .map(({ title, transcript }) => [
        title,
        ...transcript.filter((line) => !/connected$|joined/.test(line)),
      ]),
  );

interface Road {
  press: string;
  path?: string;
  lead?: (page: Page) => Promise<unknown>;
  control?: (page: Page) => Locator;
  pauses?: number[];
  calls: string[][];
}

/** A second later a row of a list is meant. */
const AT_ONCE = [250, 400];

test.each<Road>([
  {
    press: "Confirm and Call",
    path: "/dialer",
    lead: (page) => tapAll(page, ..."911", "Call"),
    control: confirmPlace,
    calls: [["911"]],
  },
  {
    press: "Confirm and Call, in a call",
    lead: (page) => add(page, "911").then(() => tapAll(page, "Call")),
    control: confirmPlace,
    calls: [["Maya Torres, 911"]],
  },
  {
    press: "Call",
    lead: (page) => add(page, "6465550151"),
    calls: [["Maya Torres, Elena Petrova"]],
  },
  { press: "Send message", lead: write, calls: [["Maya Torres", "Once."]] },
  { press: "Ask to repeat", lead: introduce, calls: [["Maya Torres", "Once.", "Can you repeat?"]] },
  { press: "Decline", lead: (page) => callIn(page, MAYA), pauses: AT_ONCE, calls: [] },
  {
    press: "Dismiss",
    lead: (page) => talkTo(page, MAYA).then(() => tapAll(page, "End call")),
    pauses: AT_ONCE,
    calls: [],
  },
  {
    press: "a contact",
    path: "/contacts-modal",
    control: (page) => page.getByRole("button", { name: /^Amir Haddad/ }).last(),
    pauses: AT_ONCE,
    calls: [],
  },
  {
    press: "Confirm",
    path: "/profile-name",
    lead: (page) => page.getByRole("textbox").first().fill("Casey"),
    calls: [],
  },
])(
  "a press too many on $press hangs up nobody, calls nobody and says nothing",
  async ({
    press,
    path = "/recents",
    lead,
    control = (page) => button(page, press),
    pauses = [250, 650, 800],
    calls,
  }) => {
    const page = await open(path, await createUser());
    await page.waitForFunction(() => window.__phone?.calls !== undefined);
    await quietenLine(page);
    await lead?.(page);
    await pressOn(page, control(page), pauses);
    // What was started late would be there by now.
    await page.waitForTimeout(1000);
    await expect.poll(() => listCalls(page)).toEqual(calls);
  },
);

test.each([
  { press: "Cancel", path: "/profile-name" },
  { press: "Close rate-us", path: "/rate-us" },
  { press: "I want to continue using Mavu", path: "/consent/withdrawal" },
])("a double press on $press reaches nothing below it", async ({ press, path }) => {
  const page = await open(path, await createUser());
  await pressOn(page, button(page, press), [250]);
  await page.waitForTimeout(500);
  expect(new URL(page.url()).pathname).toBe("/recents");
});

test("a press too many on Decline leaves the next caller ringing", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await callIn(page, MAYA);
  await callIn(page, "+13125550107");
  await pressOn(page, button(page, "Decline"), [250, 550]);
  await page.waitForTimeout(500);
  await page.getByRole("alertdialog", { name: "Incoming call from Lakeside Clinic" }).waitFor();
  await button(page, "Decline").tap();
  await button(page, "Decline").waitFor({ state: "detached" });
});

test("a call to a wrong number is hung up at one press, also where both buttons lie at one place", async () => {
  const page = await open("/dialer", await createUser());
  await page.setViewportSize({ width: 360, height: 740 });
  await tapAll(page, ..."6465550151", "Call");
  await page.waitForTimeout(1200);
  await tapAll(page, "End call");
  await page.getByText("Call Ended").waitFor();
});

test("a call is hung up at one press, though somebody joins it from the other side", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await talkTo(page, MAYA);
  // The call's screen takes no press at first. Who joins must not begin that anew.
  await button(page, "End call").tap({ trial: true });
  await page.evaluate(() => window.__phone.line.join("+13125550107"));
  await page.getByRole("heading", { name: "Maya Torres, Lakeside Clinic" }).waitFor();
  await button(page, "End call").tap({ force: true });
  await page.getByText("Call Ended").waitFor();
});

test("a double press on the keypad's button presses no key", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await talkTo(page, MAYA);
  await pressOn(page, button(page, "keypad input action"), [250]);
  await button(page, "7").tap();
  await expect.poll(() => listCalls(page)).toEqual([["Maya Torres", "7"]]);
});

test("a double press on Use Intro puts it into the field, and doesn't send it", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await talkTo(page, MAYA);
  await pressOn(page, button(page, "Use Intro"), [250]);
  await page.waitForTimeout(500);
  await expect.poll(() => listCalls(page)).toEqual([["Maya Torres"]]);
  expect(await page.getByLabel("Message input").inputValue()).not.toBe("");
});

test.each([300, 450])("who taps every %d ms gets on in the registration", async (ms) => {
  const { page } = await openStep(open, "communication-preference");
  const tapUntil = async (control: Locator, step: string) => {
    for (let taps = 0; taps < 10 && !page.url().endsWith(step); taps++) {
      await control.tap({ force: true, timeout: 1000 }).catch(() => {});
      await page.waitForTimeout(ms);
    }
    expect(page.url()).toContain(step);
  };
  await tapUntil(page.getByTestId("onboarding.communication-preference.option.typing"), "voice");
  await tapUntil(page.getByTestId("onboarding.voice.option.masculine"), "attribution");
});
