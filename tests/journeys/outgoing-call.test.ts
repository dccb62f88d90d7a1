import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/features/calls/controls";
import { phoneForEachTest, setLinePace } from "./phone";

const open = phoneForEachTest();

async function callsReady(page: Page): Promise<void> {
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await setLinePace(page, 0.2);
}

const states = (page: Page) =>
  page.evaluate(() => window.__phone.calls.list().calls.map(({ state }) => state));
const expectRinging = (page: Page) => expect.poll(() => states(page)).toEqual(["ringing"]);

/** Whatever the phone and the line tell each other takes that long. */
async function slowDownLine(page: Page, ms: number): Promise<void> {
  await page.routeWebSocket(/\/line$/, (phone) => {
    const line = phone.connectToServer();
    phone.onMessage((message) => void setTimeout(() => line.send(message), ms));
    line.onMessage((message) => void setTimeout(() => phone.send(message), ms));
  });
  await page.reload();
}

test("a call given up at once stays away, and the next one goes out, also on a slow line", async () => {
  const page = await open("/recents", await createUser());
  await slowDownLine(page, 300);
  await callsReady(page);
  await page.evaluate(async () => {
    const { calls } = window.__phone;
    const callOnScreen = async () => {
      while (!calls.list().activeCallId) await new Promise((resolve) => setTimeout(resolve));
    };
    void calls.start("+12125550142", "dialer");
    await callOnScreen();
    // The request for the first call is still on its way.
    await new Promise((resolve) => setTimeout(resolve, 50));
    await Promise.all([calls.end(), calls.start("+13125550107", "dialer")]);
  });
  await expectRinging(page);
  await page.waitForTimeout(1000);
  expect(await states(page)).toEqual(["ringing"]);
});

test("a call for help from Puerto Rico first asks where help is needed", async () => {
  const phoneNumber = await createUser();
  await steerService().changeUser(phoneNumber, { country_code: "PR" });
  const page = await open("/recents", phoneNumber);
  await callsReady(page);
  await page.evaluate(() => window.__phone.calls.start("911", "dialer"));
  await page.waitForURL(/\/emergency-location\?dialedNumber=(%2B1)?911$/);
  await page.evaluate(() => window.__phone.calls.start("911", "emergency-location-drawer"));
  await expectRinging(page);
});
