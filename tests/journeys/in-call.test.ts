import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { PHONE } from "#/harness/browser";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import {
  answered,
  button,
  callIn,
  phoneForEachTest,
  pressOn,
  runUntil,
  setLinePace,
  stopClock,
  talkTo,
} from "./phone";

const MAYA = "+19175550142";
const CLINIC = "+13125550107";

const open = phoneForEachTest();

async function openPhone(): Promise<Page> {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  return page;
}

const call = (page: Page) => page.evaluate((number) => window.__phone.calls.start(number, "dialer"), MAYA);

/** The first of its texts, since some lines are there a second time for screen readers. */
const line = (page: Page, text: string) => page.getByText(text).first();

/** On the line with Maya, who only says what she is told to. */
async function talkToMaya(): Promise<Page> {
  const page = await openPhone();
  await talkTo(page, MAYA);
  return page;
}

async function type(page: Page, text: string): Promise<void> {
  await page.getByLabel("Message input").click();
  await page.keyboard.type(text);
}

test("a call is on the screen at once, reads along, talks back and is hung up", async () => {
  const page = await openPhone();
  await setLinePace(page, 0.3);
  const started = call(page);
  await button(page, "End call").waitFor();
  expect(await page.getByText("Call connected").count()).toBe(0);
  await started;
  await page.evaluate(async () => {
    await window.__phone.line.quiet();
    await window.__phone.line.speed(10);
  });
  await page.getByText("Call connected").first().waitFor();
  await page.evaluate(() => window.__phone.line.say("Good morning, who is this?"));
  await line(page, "Good morning, who is this?").waitFor();

  await button(page, "Use Intro").click();
  await button(page, "Send message").click();
  await line(page, "Hi, I am using text to communicate. Please be patient.").waitFor();
  await type(page, "It's Casey.");
  await page.getByText("Asking Maya Torres to be patient").waitFor();
  await button(page, "Send message").click();
  await line(page, "It's Casey.").waitFor();

  await button(page, "keypad input action").click();
  for (const digit of ["4", "2"]) await button(page, digit).click();
  await page.getByText("42", { exact: true }).waitFor();
  await button(page, "mute").click();
  await button(page, "unmute").waitFor();
  await button(page, "Audio route, speaker").click();
  await button(page, "Audio route, phone").waitFor();

  await button(page, "End call").click();
  await button(page, "End call").waitFor({ state: "detached" });
});

test("the newest words stay in view, however fast they come", async () => {
  const page = await talkToMaya();
  await page.evaluate(() => window.__phone.line.flood(100));
  const newest = line(page, "Line 100 of a long talk, spoken without a breath.");
  await newest.waitFor();
  await expect.poll(async () => (await newest.boundingBox())?.y).toBeLessThan(PHONE.viewport?.height ?? 0);
  expect(await button(page, "Newest captions").count()).toBe(0);
});

test("words that didn't get through come back into the field", async () => {
  const page = await talkToMaya();
  await page.evaluate(() => window.__phone.line.rejectNext("chat"));
  await type(page, "Table for two, please.");
  await stopClock(page);
  await button(page, "Send message").click();
  await runUntil(page, page.getByText("Couldn't send your message. Please try again."));
  await page.clock.runFor(1000);
  // The notice covers none of the call's buttons.
  for (const name of ["End call", "Call options"]) await button(page, name).click({ trial: true });
  await page.clock.resume();
  await expect.poll(() => page.getByLabel("Message input").inputValue()).toBe("Table for two, please.");
  await button(page, "Send message").click();
  await line(page, "Table for two, please.").waitFor();
  expect(await page.getByLabel("Message input").inputValue()).toBe("");
});

test("a message typed while the line is away stands there at once, and is said once", async () => {
  const page = await talkToMaya();
  await page.evaluate(() => window.__phone.line.drop(9000));
  await page.getByText("Reconnecting...").first().waitFor();
  await type(page, "Wait for me at the gate.");
  await button(page, "Send message").click();
  await line(page, "Wait for me at the gate.").waitFor();
  await page.getByRole("img", { name: "Message processing" }).waitFor();
  await page.getByRole("img", { name: "Message completed" }).waitFor();
  const transcript = await page.evaluate(() => window.__phone.calls.list().calls[0]?.transcript);
  expect(transcript?.filter((text) => text === "Wait for me at the gate.")).toHaveLength(1);
});

test("one call waits while the other is on, and they change places", async () => {
  const page = await talkToMaya();
  const draft = () => page.getByLabel("Message input").inputValue();
  await type(page, "Happy birthday my love");
  await callIn(page, CLINIC);
  await button(page, "Answer").click();
  await page.getByText("Maya Torres is on hold").waitFor();
  expect(await draft()).toBe("");
  await page.waitForTimeout(600);
  await type(page, "The blue card");
  await button(page, "Swap").click();
  await page.getByText("Lakeside Clinic is on hold").waitFor();
  await expect.poll(draft).toBe("Happy birthday my love");
  await button(page, "End").click();
  await page.getByText("Lakeside Clinic is on hold").waitFor({ state: "detached" });

  // The options belong to Maya's call: they close when it is put on hold.
  await button(page, "Call options").click();
  await page.getByRole("dialog").waitFor();
  await callIn(page, CLINIC);
  await button(page, "Answer").click();
  await page.getByText("Maya Torres is on hold").waitFor();
  await page.getByRole("dialog").waitFor({ state: "detached" });
  await page.waitForTimeout(600);
  await pressOn(page, button(page, "End call"), [200]);
  await page.getByText("Maya Torres is on hold").waitFor({ state: "detached" });
  await page.waitForTimeout(600);
  expect(await page.evaluate(() => window.__phone.calls.list().calls)).toMatchObject([
    { title: "Maya Torres", state: "connected", isOnHold: false },
  ]);
});

test("what is being typed for a caller who hangs up reaches nobody else, and who is left says so", async () => {
  const page = await talkToMaya();
  await callIn(page, CLINIC);
  await button(page, "Answer").click();
  await page.getByText("Maya Torres is on hold").waitFor();
  await page.waitForTimeout(600);
  await type(page, "My date of birth is");
  await page.evaluate(() => window.__phone.line.hangUp());
  await page.keyboard.type(" May 17, 1951");
  const announced = async () => (await page.locator("[aria-live]").allTextContents()).join();
  await expect.poll(announced).toContain("Lakeside Clinic hung up");
  await page.keyboard.type(", in the morning");
  expect(await page.getByLabel("Message input").inputValue()).toBe("");

  await callIn(page, CLINIC);
  await button(page, "Answer").click();
  await page.getByText("Maya Torres is on hold").waitFor();
  await page.waitForTimeout(600);
  await button(page, "keypad input action").click();
  await button(page, "1").click();
  await page.evaluate(() => window.__phone.line.hangUp());
  await button(page, "1").waitFor({ state: "detached" });
});

test("follows the other side into their language and back", async () => {
  const page = await talkToMaya();
  // A switch needs the settings, which tell the call's own language.
  await answered(page, "/settings");
  await page.evaluate(() => window.__phone.line.rejectNext("language"));
  await page.evaluate(() => window.__phone.line.detectLanguage("es-US"));
  await page.getByText("Spanish detected. Tap to switch").click();
  await page.getByText("Couldn't switch to Spanish.").waitFor();
  await button(page, "Try again").click();
  await line(page, "Language changed to Spanish (US)").waitFor();

  await page.evaluate(() => window.__phone.line.detectLanguage("fr-CA"));
  await page.getByText("French detected. Tap to switch").click();
  await line(page, "Language changed to French (Canada)").waitFor();
  await page.getByText("Switch back to Spanish").click();
  await page.getByText("Switch back to Spanish").waitFor({ state: "detached" });
  const transcript = await page.evaluate(() => window.__phone.calls.list().calls[0]?.transcript);
  expect(transcript?.slice(1)).toEqual([
    "Language changed to Spanish (US)",
    "Language changed to French (Canada)",
    "Language changed to Spanish (US)",
  ]);
});

test("a call that fails can be tried again; after three failures support is a tap away", async () => {
  const page = await openPhone();
  const failNext = () => page.evaluate(() => window.__phone.line.failNextStart("service-unavailable"));
  // The line is there a moment after the app.
  await expect.poll(() => failNext().then(() => "ready", String)).toBe("ready");
  await call(page);
  for (const _ of ["second", "third"]) {
    const title = page.getByText("Connection Failed. Try again");
    await title.waitFor();
    const screen = await title.elementHandle();
    await failNext();
    await button(page, "Call again").click();
    await page.waitForFunction((last) => !last?.isConnected, screen);
  }
  await button(page, "Contact Support").click();
  await page.waitForURL(/\/support\?/);
  await button(page, "Call again").waitFor({ state: "hidden" });
  await page.goBack();
  await button(page, "Call again").click();
  await button(page, "End call").waitFor();
});
