import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/db/provider";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/features/debug/transcripts/seeding-control";
import type {} from "#/src/platform/linking";
import type {} from "#/src/platform/rtc/controls";
import type {} from "#/src/platform/share-sheet/sheet-store";
import { button, phoneForEachTest, talkTo } from "./phone";

const MAYA = "+19175550142";

const open = phoneForEachTest();

const row = (page: Page, title: string) => button(page, new RegExp(`^${title}, \\d\\d/\\d\\d/\\d{4}, `));
const menuItem = (page: Page, name: string) => page.getByRole("menuitem", { name, exact: true });

const follow = (page: Page, link: string) =>
  page.evaluate((url) => window.__phone.linking.receive(url), link);

async function talkToMaya(page: Page, ...sentences: string[]): Promise<void> {
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await talkTo(page, MAYA);
  for (const sentence of sentences) {
    await page.evaluate((words) => window.__phone.line.say(words), sentence);
    await page.getByText(sentence).first().waitFor();
  }
  await button(page, "End call").click();
  await button(page, "Dismiss").click();
  await button(page, "Dismiss").waitFor({ state: "detached" });
}

/** Waits until the database has written all that the app has sent it: it answers requests in order. */
const databaseAtRest = (page: Page) =>
  page.evaluate(() => window.__phone.database.callsRepo.getById("").then(() => {}));

/** As if the user had had that many calls. */
async function saveCalls(page: Page, count: number): Promise<void> {
  await page.waitForFunction(() => window.__phone?.database !== undefined);
  await page.evaluate(async (length) => {
    const session = localStorage.getItem("mavu.auth.session\\mavu-auth_session_data") ?? "";
    const userUid: string = JSON.parse(session).user.externalId;
    const now = Math.floor(Date.now() / 1000);
    const calls = Array.from({ length }, (_, index) => ({
      uid: `call-${index}`,
      userUid,
      startTime: now - index * 60,
      title: `Call ${index}`,
      transcriptsAvailable: 1,
    }));
    await Promise.all(calls.map(window.__phone.database.callsRepo.save));
  }, count);
  await page.reload();
}

test("the words of a call are found again, shared, renamed and deleted", async () => {
  const page = await open("/recents", await createUser());
  await talkToMaya(page, "The café moved to Grand Street.", "Bring the blue folder.", "See you at the café!");

  await follow(page, "mavu://settings/transcripts");
  await row(page, "Maya Torres").tap();
  await page.getByText("Bring the blue folder.").waitFor();

  await button(page, /^Maya Torres/).tap();
  await menuItem(page, "Search").tap();
  await page.getByLabel("Search transcript").fill("CAFE");
  await page.getByText("1 of 2 matches").waitFor();
  await button(page, "Next match").tap();
  await page.getByText("2 of 2 matches").waitFor();
  await page.getByLabel("Search transcript").fill("violin");
  await page.getByText("Nothing found").waitFor();
  await button(page, "Cancel search").tap();

  await button(page, "Share transcript").tap();
  await button(page, "Save to this device").tap();
  await page.waitForFunction(() => window.__phone.shareSheet.shared().length > 0);
  const [shared] = await page.evaluate(() => [...window.__phone.shareSheet.shared()]);
  expect(shared?.file?.name).toBe("Mavu-Call_Maya_Torres.txt");
  expect(shared?.file?.text).toContain("] Maya Torres: Bring the blue folder.\n");

  await button(page, /^Maya Torres/).tap();
  await menuItem(page, "Rename transcript").tap();
  const name = page.getByLabel("Transcript name");
  await expect.poll(() => name.inputValue()).toBe("Maya Torres");
  await name.fill("  Where we meet ");
  await button(page, "Save").tap();
  await button(page, /^Where we meet/).waitFor();
  await page.reload();
  await page.getByText("Bring the blue folder.").waitFor();

  await button(page, /^Where we meet/).tap();
  await menuItem(page, "Delete transcript").tap();
  await button(page, "Delete").tap();
  await button(page, /^Where we meet/).waitFor({ state: "detached" });
  await follow(page, "mavu://settings/transcripts");
  await page.getByText("Here you'll see all your call transcripts.").waitFor();
});

test("chosen transcripts are deleted, those behind the loaded ones come up, and then all are gone", async () => {
  const page = await open("/settings/transcripts", await createUser());
  await saveCalls(page, 60);
  await button(page, "More options").tap();
  await menuItem(page, "Select").tap();
  await button(page, "Select All").tap();
  await page.getByRole("checkbox", { name: /^Call 0,/ }).tap();
  await page.getByRole("checkbox", { name: /^Call 2,/ }).tap();
  await page.getByText("Delete (58)").tap();
  await button(page, "Delete (58)").tap();
  await expect.poll(() => page.getByRole("listitem").count()).toBe(2);
  await button(page, "More options").waitFor();
  await page.reload();
  await row(page, "Call 2").waitFor();
  await expect.poll(() => page.getByRole("listitem").count()).toBe(2);

  await button(page, "More options").tap();
  await menuItem(page, "Preferences").tap();
  await button(page, "Delete All Saved Transcripts").tap();
  await button(page, "Delete").tap();
  await page.getByText("Here you'll see all your call transcripts.").waitFor();
  await databaseAtRest(page);
  await page.reload();
  await page.getByText("Here you'll see all your call transcripts.").waitFor();
});

test("ten thousand lines are read and searched like a hundred", async () => {
  const page = await open("/settings/transcripts", await createUser());
  await page.waitForFunction(() => window.__phone?.transcripts !== undefined);
  await page.evaluate(() => window.__phone.transcripts.seed("huge-call"));
  await page.reload();
  await row(page, "Huge call transcript .*").tap();
  const times = page.getByTestId("transcript-messages").getByText(/^\d+:\d\d [AP]M$/);
  await times.first().waitFor();
  expect(await times.count()).toBeLessThan(60);

  await button(page, /^Huge call transcript/).tap();
  await menuItem(page, "Search").tap();
  await page.getByLabel("Search transcript").fill("dolor");
  await page.getByText(/^1 of \d{4} matches$/).waitFor();
  await button(page, "Scroll to bottom").waitFor();
  // From the first match back to the last: to the transcript's other end.
  await button(page, "Previous match").tap();
  await page.getByText(/^(\d{4}) of \1 matches$/).waitFor();
  await button(page, "Scroll to bottom").tap();
  await button(page, "Scroll to bottom").waitFor({ state: "detached" });
  expect(await times.count()).toBeLessThan(60);
});

test("a transcript that isn't there says so and leads back", async () => {
  const page = await open("/settings/transcripts/nowhere?type=live", await createUser());
  await page.getByText("Transcript not found").waitFor();
  await button(page, "Back").tap();
  await page.getByText("Transcript not found").waitFor({ state: "detached" });
});
