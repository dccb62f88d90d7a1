import type { Browser, BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, describe, expect, test } from "vitest";
import { launchForJourneys, PHONE } from "#/harness/browser";
import { createUser, signIn } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/platform/app-bridge/phone";
import type {} from "#/src/platform/linking/index.web";
import type {} from "#/src/platform/notifications/index.web";
import type {} from "#/src/platform/quick-actions/phone";

const ADDRESS = process.env.JOURNEY_URL ?? "http://localhost:8081";
const service = steerService();

let browser: Browser;
let context: BrowserContext;

beforeAll(async () => {
  browser = await launchForJourneys();
});
afterEach(() => context?.close());
afterAll(() => browser?.close());

/** Starts the app as the launcher does, with what made it start. */
async function start(phoneNumber?: string, launchArgs: Record<string, unknown> = {}): Promise<Page> {
  context = await browser.newContext(PHONE);
  if (phoneNumber) await signIn(context, phoneNumber);
  await context.addInitScript((args) => {
    globalThis.__launchArgs = args;
  }, launchArgs);
  const page = await context.newPage();
  await page.goto(ADDRESS);
  if (phoneNumber) await page.getByRole("tablist").waitFor();
  return page;
}

/** The managers listen from then on. */
const shortcutsReady = (page: Page) =>
  page.waitForFunction(() => window.__phone?.quickActions.items().length === 2);

const receiveLink = (page: Page, url: string) =>
  page.evaluate((link) => window.__phone.linking.receive(link), url);

const banner = (page: Page) => page.getByTestId("notification-banner");

async function openedEvents(requestId: string): Promise<object[]> {
  const events = await service.records<{ metadata: { requestId: string } }>("push-event");
  return events.filter(({ metadata }) => metadata.requestId === requestId);
}

describe("a notification", () => {
  test("of a missed call bears the caller's name and leads to the recent calls", async () => {
    const page = await start(await createUser());
    await shortcutsReady(page);
    await page.getByRole("tab", { name: "Settings" }).click();
    await page.waitForURL("**/settings");
    await page.evaluate(() =>
      window.__phone.notifications.push({
        title: "Missed call",
        body: "+12125550142",
        data: { type: "missed_call", origin: "quendo-backend", number: "+12125550142", callSid: "CA1" },
      }),
    );
    await expect.poll(() => banner(page).textContent()).toContain("(212) 555-0142");
    const posted = await page.evaluate(() => window.__phone.notifications.posted());
    expect(posted).toHaveLength(1);
    expect(await page.evaluate(() => window.__phone.notifications.badge())).toBe(1);

    await banner(page).click();
    await page.waitForURL("**/recents");
    await expect
      .poll(() => openedEvents(posted[0]?.request.identifier ?? ""))
      .toMatchObject([{ provider: "quendo-backend", metadata: { type: "missed_call", callSid: "CA1" } }]);
  });

  test("that starts the app opens what it names", async () => {
    const notification = {
      identifier: "campaign-1",
      content: { title: "New", data: { type: "general", deepLink: "mavu://settings/appearance" } },
    };
    const page = await start(await createUser(), { notification });
    await page.waitForURL("**/settings/appearance*");
  });

  test("that comes while the app is behind waits in the list, and its tap brings the app back", async () => {
    const page = await start(await createUser());
    await shortcutsReady(page);
    await page.evaluate(() => {
      window.__phone.appState.set("background");
      window.__phone.notifications.push({ title: "New voicemail", data: { type: "voicemail" } });
    });
    await banner(page).waitFor();
    await page.evaluate(() => window.__phone.notifications.tap());
    await page.waitForURL("**/voicemail");
    expect(await page.evaluate(() => window.__phone.notifications.badge())).toBe(0);
  });
});

describe("a link", () => {
  test("opens its screen in the running app, in its former form too", async () => {
    const page = await start(await createUser());
    await shortcutsReady(page);
    await receiveLink(page, "mavu://screen/settings/call");
    await page.waitForURL("**/settings/call-preferences*");
  });

  test("opens its screen as the app starts", async () => {
    const page = await start(await createUser(), { url: "https://mavu.example/contacts" });
    await page.waitForURL("**/contacts");
  });

  test("waits until somebody is signed in", async () => {
    const phoneNumber = await createUser();
    const page = await start();
    await page.waitForFunction(() => window.__phone?.linking !== undefined);
    await page.getByRole("button").first().waitFor();
    await receiveLink(page, "mavu://voicemail");
    const kept = () =>
      page.evaluate(() => localStorage.getItem("mavu.stores\\mavu.store.pending-deep-link") ?? "");
    await expect.poll(kept).toContain("mavu://voicemail");

    await signIn(context, phoneNumber);
    await page.goto(ADDRESS);
    await page.waitForURL("**/voicemail");
    expect(await kept()).not.toContain("mavu://voicemail");
  });

  test("to a call asks before it dials", async () => {
    const page = await start(await createUser());
    await shortcutsReady(page);
    const question = page.getByText("Call (212) 555-0100?");
    const call = page.getByText("End Call");
    for (const answer of ["Cancel", "Call"]) {
      await receiveLink(page, "mavu://call?number=%2B12125550100");
      await question.waitFor();
      expect(await call.count()).toBe(0);
      await page.getByText(answer, { exact: true }).click();
      await question.waitFor({ state: "detached" });
    }
    await call.waitFor();
  });
});

describe("a launcher shortcut", () => {
  test("opens support in the running app", async () => {
    const page = await start(await createUser());
    await shortcutsReady(page);
    await page.evaluate(() => window.__phone.quickActions.press("get-help"));
    await page.waitForURL("**/support");
  });

  test("starts the app where an account is deleted", async () => {
    const page = await start(await createUser(), { quickAction: "uninstall" });
    await page.waitForURL("**/delete-account/feedback");
  });
});

/** The next socket has told the server whose phone this is. */
const nextHeartbeat = (page: Page) =>
  new Promise<void>((resolve) => {
    page.on("websocket", (socket) => {
      if (socket.url().endsWith("/ws")) socket.on("framesent", () => resolve());
    });
  });

test("the server's word reaches the open app, after a lost connection too", async () => {
  const phoneNumber = await createUser();
  const page = await start(phoneNumber);
  const connected = nextHeartbeat(page);
  await page.reload();
  await connected;

  const reconnected = nextHeartbeat(page);
  await service.closeHeartbeat(phoneNumber, 1011);
  await reconnected;

  await service.changeUser(phoneNumber, { suspended: true, suspension_reason: "Reported calls" });
  await page.getByText("Reported calls").waitFor();
});
