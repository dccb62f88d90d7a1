import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/db/provider";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import { callIn, phoneForEachTest, talkTo } from "./phone";

const MAYA = "+19175550142";
const CLINIC = "+13125550107";

const open = phoneForEachTest();

async function openPhone(): Promise<Page> {
  const page = await open("/dialer", await createUser());
  await page.waitForFunction(() => window.__phone?.calls && window.__phone.database);
  return page;
}

/** Calls Maya, who only says what she is told to. */
async function callMaya(page: Page): Promise<string> {
  await talkTo(page, MAYA);
  await expect.poll(() => active(page)).toMatchObject({ state: "connected", title: "Maya Torres" });
  return (await active(page))?.id ?? "";
}

const calls = (page: Page) => page.evaluate(() => window.__phone.calls.list());

async function active(page: Page) {
  const { activeCallId, calls: all } = await calls(page);
  return all.find(({ id }) => id === activeCallId);
}

const say = (page: Page, text: string) => page.evaluate((words) => window.__phone.line.say(words), text);

const savedLines = (page: Page, callId: string) =>
  page.evaluate(async (id) => {
    const lines = await window.__phone.database.messagesRepo.getByCall(id);
    return lines.map(({ text }) => text);
  }, callId);

test("captions a call, keeps it through a lost connection and saves what was said", async () => {
  const page = await openPhone();
  const callId = await callMaya(page);
  await say(page, "Good morning.");
  await expect
    .poll(async () => (await active(page))?.transcript)
    .toEqual(["Call connected", "Good morning."]);

  await page.evaluate(() => window.__phone.line.detectLanguage("es-US"));
  await expect.poll(async () => (await active(page))?.notices).toEqual(["Spanish detected. Tap to switch"]);

  // The connection breaks before the first word is out.
  const [cutOff] = await page.evaluate(async () => {
    await window.__phone.line.say("Nobody hears this in time.");
    window.__phone.line.drop(1000);
    return window.__phone.calls.list().calls;
  });
  expect(cutOff?.isReconnecting).toBe(true);
  await expect.poll(async () => (await active(page))?.isReconnecting).toBe(false);
  await expect.poll(async () => (await active(page))?.transcript.at(-1)).toBe("Nobody hears this in time.");

  await page.evaluate(() => window.__phone.calls.end());
  await expect.poll(async () => (await active(page))?.transcript.at(-1)).toBe("Call ended");
  await expect.poll(() => savedLines(page, callId)).toEqual(["Good morning.", "Nobody hears this in time."]);
});

test("keeps what was said when the app is killed in the middle of a call", async () => {
  const page = await openPhone();
  const callId = await callMaya(page);
  await say(page, "The key is under the mat.");
  await expect.poll(() => savedLines(page, callId)).toEqual(["The key is under the mat."]);
  await page.goto(new URL("/settings/transcripts", page.url()).href);
  await page.getByRole("button", { name: /^Maya Torres, / }).click();
  await page.getByText("The key is under the mat.").waitFor();
});

test("holds one call for another and comes back to it", async () => {
  const page = await openPhone();
  const maya = await callMaya(page);
  await callIn(page, CLINIC);
  await page.getByRole("button", { name: "Answer" }).click();
  await expect
    .poll(() => active(page))
    .toMatchObject({ title: "Lakeside Clinic", state: "connected", transcript: ["Call connected"] });
  expect((await calls(page)).calls.map(({ isOnHold }) => isOnHold)).toEqual([true, false]);

  await page.evaluate((id) => window.__phone.calls.resume(id), maya);
  await expect.poll(() => active(page)).toMatchObject({ id: maya, isOnHold: false });
  await page.evaluate(() => window.__phone.line.hangUp());
  await expect.poll(() => active(page)).toMatchObject({ title: "Lakeside Clinic", isOnHold: false });
  expect((await calls(page)).calls).toHaveLength(1);
});

test("leaves the phone free after a call that could not be placed", async () => {
  const page = await openPhone();
  await page.evaluate(async (number) => {
    await window.__phone.line.failNextStart("service-unavailable");
    await window.__phone.calls.start(number);
  }, MAYA);
  expect(await calls(page)).toEqual({ activeCallId: null, calls: [] });
  await callMaya(page);
});
