import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/db/provider";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import type {} from "#/src/platform/share-sheet/sheet-store";
import { button, phoneForEachTest, pressOn, setLinePace, talkTo } from "./phone";

const MAYA = "+19175550142";
const STRANGER = "+13125550188";
const NARROW = { width: 320, height: 640 };

const open = phoneForEachTest();

const accessory = (page: Page, name: string) => page.getByTestId(`call-ended-accessory::${name}`);
const endedScreen = (page: Page) => page.getByRole("heading", { name: "Call Ended", exact: true });

async function openPhone(): Promise<Page> {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls && window.__phone.database);
  return page;
}

async function hear(page: Page, text: string): Promise<void> {
  await page.evaluate((words) => window.__phone.line.say(words), text);
  await page.getByText(text).first().waitFor();
}

/** Two minutes go by in a second or two. */
async function talkForLong(page: Page): Promise<void> {
  await setLinePace(page, 100);
  await page.getByText(/^0?[2-9]:\d\d$/).waitFor();
  await setLinePace(page, 1);
}

test("what was said can be read again, shared and talked about further", async () => {
  const page = await openPhone();
  await talkTo(page, MAYA);
  await hear(page, "The tickets are for Friday at eight.");
  await page.getByLabel("Message input").click();
  await page.keyboard.type("I'll bring my sister.");
  await button(page, "Send message").click();
  await pressOn(page, button(page, "End call"), [200]);
  await endedScreen(page).waitFor();
  await page.getByText(/^Call duration \d+:\d\d$/).waitFor();
  await page.getByText("The tickets are for Friday at eight.").waitFor();
  await page.getByText("I'll bring my sister.").waitFor();

  await button(page, "Share").click();
  await button(page, "Save to this device").click();
  await page.waitForFunction(() => window.__phone.shareSheet.shared().length > 0);
  const [shared] = await page.evaluate(() => [...window.__phone.shareSheet.shared()]);
  expect(shared?.subject).toBe("Call Transcript");
  expect(shared?.file?.name).toBe("Mavu-Call_Maya_Torres.txt");
  expect(shared?.file?.text).toMatch(
    /^\[[\d-]+ [\d:]+\] Maya Torres: The tickets are for Friday at eight\.\n\[[\d-]+ [\d:]+\] Casey Jordan: I'll bring my sister\.$/,
  );

  await button(page, "Call back").click();
  await button(page, "End call").waitFor();
  await endedScreen(page).waitFor({ state: "detached" });
  await page.getByText("Call connected").first().waitFor();
  await button(page, "End call").click();
  await button(page, "Dismiss").click();
  await endedScreen(page).waitFor({ state: "detached" });
  expect(await page.evaluate(() => window.__phone.calls.list().calls)).toEqual([]);
});

test("what is shared after a call is what was saved: answers behind their questions, nothing refused", async () => {
  const page = await openPhone();
  await talkTo(page, MAYA);
  const shareFile = async () => {
    await button(page, "Save to this device").click();
    await page.waitForFunction(() => window.__phone.shareSheet.shared().length > 0);
    return page.evaluate(() => window.__phone.shareSheet.shared()[0]?.file?.text);
  };
  const send = async (text: string) => {
    await page.getByLabel("Message input").fill(text);
    await button(page, "Send message").click();
  };
  const question = "Shall we take the early train on Friday morning, or would you rather take the late one?";
  await page.evaluate((words) => {
    void window.__phone.line.speed(2).then(() => window.__phone.line.say(words));
  }, question);
  await page
    .getByText(/^Shall we/)
    .first()
    .waitFor();
  await send("The late one.");
  await page.getByText(question).first().waitFor();
  await page.evaluate(() => window.__phone.line.rejectNext("chat"));
  await send("My card is 4111.");
  await page.evaluate(() => window.__phone.line.hangUp());
  await endedScreen(page).waitFor();

  await button(page, "Share").click();
  const shared = await shareFile();
  expect(shared?.split("\n").map((line) => line.replace(/^\[.*?\] /, ""))).toEqual([
    `Maya Torres: ${question}`,
    "Casey Jordan: The late one.",
  ]);
  await button(page, "Dismiss").click();
  await page.goto(new URL("/settings/transcripts", page.url()).href);
  await button(page, /^Maya Torres, /).click();
  await button(page, "Share transcript").click();
  expect(await shareFile()).toBe(shared);
});

test("after a longer call the user is asked how it was, and the service gets the answer", async () => {
  const page = await openPhone();
  await page.setViewportSize(NARROW);
  await talkTo(page, MAYA);
  await talkForLong(page);
  await button(page, "End call").click();
  await accessory(page, "post-call-feedback-rate-2").click();
  const submit = accessory(page, "post-call-feedback-submit");
  const lowerEdge = async () => ((await submit.boundingBox())?.y ?? NARROW.height) + 48;
  await expect.poll(lowerEdge).toBeLessThan(NARROW.height);
  await button(page, "Other").click();
  await accessory(page, "post-call-feedback-submit").click();
  await page.getByRole("textbox", { name: "Call feedback" }).fill("The captions came late.");
  const answered = page.waitForResponse((response) => response.request().method() === "PATCH");
  await accessory(page, "post-call-feedback-submit").click();
  await page.getByText("Thank you for your feedback.").waitFor();
  const answer = await answered;
  const [call] = await page.evaluate(() => window.__phone.calls.list().calls);
  expect(answer.status()).toBe(200);
  expect(new URL(answer.url()).pathname).toMatch(new RegExp(`/calls/${call?.id}$`));
  expect(answer.request().postDataJSON()).toEqual({ vote: 2, feedback: "The captions came late." });
  await accessory(page, "post-call-feedback").waitFor({ state: "detached" });
  await button(page, "Dismiss").click();

  // Asked once a day: the next call brings something else.
  await talkTo(page, MAYA);
  await talkForLong(page);
  await button(page, "End call").click();
  await accessory(page, "referral-promotion").waitFor();
  await accessory(page, "referral-promotion-cta").click();
  await button(page, "Copy").click();
  await page.waitForFunction(() => window.__phone.shareSheet.shared().length > 0);
});

test("a call that broke off says so, and the third with a stranger offers to save the number", async () => {
  const page = await openPhone();
  for (const _ of ["first", "second"]) {
    await talkTo(page, STRANGER);
    await button(page, "End call").click();
    await button(page, "Dismiss").click();
    await endedScreen(page).waitFor({ state: "detached" });
  }
  await talkTo(page, STRANGER);
  await page.evaluate(() => window.__phone.line.hangUp("network"));
  await page.getByText("We Couldn't Complete the call").waitFor();
  await accessory(page, "contacts-promotion-cta").click();
  await page.getByText("Create contact").waitFor();
});

test("another service is suggested where it suits the calls better", async () => {
  const page = await openPhone();
  await page.route(/\/calls\/[\da-f-]{36}$/, async (route) => {
    const response = await route.fetch();
    const json = { ...(await response.json()), usage_service_type_mismatch: "ip_relay" };
    await route.fulfill({ response, status: 200, json });
  });
  await talkTo(page, MAYA);
  await button(page, "End call").click();
  await accessory(page, "service-type-switch-cta").click();
  await page.waitForURL(/\/compliance\/change-service-type\?targetForm=IP(%20|\+)Relay$/);
  await endedScreen(page).waitFor({ state: "hidden" });
  await page.goBack();
  await accessory(page, "service-type-switch-cta").waitFor();
});
