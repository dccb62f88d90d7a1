import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { launchForJourneys, PHONE } from "#/harness/browser";
import type {} from "#/src/db/provider";

const ADDRESS = process.env.JOURNEY_URL ?? "http://localhost:8081";

let browser: Browser;

beforeAll(async () => {
  browser = await launchForJourneys();
});

afterAll(() => browser?.close());

const databaseReady = (page: Page) =>
  page.waitForFunction(() => window.__phone?.database !== undefined, undefined, { timeout: 60_000 });

const savedTranscript = (page: Page) =>
  page.evaluate(async () => {
    const { callsRepo, messagesRepo } = window.__phone.database;
    const calls = await callsRepo.getByUser("ann", { limit: 10 });
    const lines = await messagesRepo.getByCall("call-1");
    return { titles: calls.map((call) => call.title), lines: lines.map((line) => line.text) };
  });

test("a transcript saved in the browser is still there after every reload", async () => {
  const context = await browser.newContext(PHONE);
  const page = await context.newPage();
  await page.goto(ADDRESS);
  await databaseReady(page);
  await page.evaluate(async () => {
    const line = { callUid: "call-1", userId: "ann", createdAt: 1_700_000_000 };
    await window.__phone.database.callsRepo.saveTranscript(
      { uid: "call-1", userUid: "ann", startTime: 1_700_000_000, title: "Doctor" },
      [
        { ...line, uid: "line-1", text: "Good morning" },
        { ...line, uid: "line-2", text: "How are you?" },
      ],
    );
  });

  const refusal = await page.evaluate(() =>
    window.__phone.database.messagesRepo
      .saveBatch([{ uid: "stray", callUid: "nowhere", userId: "ann", createdAt: 1 }])
      .then(() => "saved", String),
  );
  expect(refusal).toContain("FOREIGN KEY constraint failed");

  for (let reload = 1; reload <= 3; reload++) {
    await page.reload();
    await databaseReady(page);
    expect(await savedTranscript(page), `reload ${reload}`).toEqual({
      titles: ["Doctor"],
      lines: ["Good morning", "How are you?"],
    });
  }

  // The files belong to one page at a time: a second one waits for them and gets them when the first is closed.
  const second = await context.newPage();
  await second.goto(ADDRESS);
  await second.waitForTimeout(1000);
  expect(await second.evaluate(() => window.__phone.database === undefined)).toBe(true);
  await page.close();
  await databaseReady(second);
  expect((await savedTranscript(second)).titles).toEqual(["Doctor"]);
  await context.close();
});

test("a first visit that was disturbed costs no transcript", async () => {
  const context = await browser.newContext(PHONE);
  const page = await context.newPage();
  // A page was left while the engine made its files.
  await page.route("**/*", (route) => route.fulfill({ contentType: "text/html", body: "" }));
  await page.goto(ADDRESS);
  await page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const folder = await root.getDirectoryHandle("expo-sqlite", { create: true });
    for (const name of ["one", "two"]) await folder.getFileHandle(name, { create: true });
  });
  await page.unroute("**/*");
  // The next one doesn't get the engine at first.
  const lost: string[] = [];
  await page.route(/\.js$/, async (route) => {
    const response = await route.fetch();
    const isEngine = (await response.text()).includes("useSQLiteContext");
    if (!isEngine || lost.length > 0) return route.fulfill({ response });
    lost.push(route.request().url());
    await route.abort();
  });
  await page.goto(ADDRESS);
  await databaseReady(page);
  expect(lost).toHaveLength(1);
  await page.evaluate(async () => {
    const { callsRepo, ltSessionsRepo } = window.__phone.database;
    const line = { uid: "line", callUid: "call", userId: "ann", text: "Good morning", createdAt: 1 };
    await callsRepo.saveTranscript({ uid: "call", userUid: "ann", startTime: 1 }, [line]);
    await ltSessionsRepo.save({ uid: "visit", userId: "ann", createdAt: 1 });
  });
  await context.close();
});
