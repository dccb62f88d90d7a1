import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/keyboard/phone";
import type {} from "#/src/platform/linking/index.web";
import type {} from "#/src/platform/permissions/phone";
import type {} from "#/src/platform/rtc/controls";
import { button, phoneForEachTest } from "./phone";

const open = phoneForEachTest();

const sheet = (page: Page, part: string) => page.getByTestId(`call.preflight.emergency-location.${part}`);
const editor = (page: Page, part: string) => page.getByTestId(`settings.emergency-address.${part}`);

async function dialForHelp(): Promise<Page> {
  const page = await open("/dialer", await createUser());
  for (const key of "911") await button(page, key).tap();
  await pressCall(page);
  return page;
}

async function pressCall(page: Page): Promise<void> {
  await button(page, "Call").tap();
  await sheet(page, "address").waitFor();
}

const listCalls = (page: Page) =>
  page.evaluate(() => window.__phone.calls.list().calls.map(({ title, state }) => [title, state]));

const expectRinging = (page: Page) => expect.poll(() => listCalls(page)).toEqual([["911", "ringing"]]);

/** The place that the service is told when the user confirms. */
async function confirmAndReadPlace(page: Page): Promise<unknown> {
  const report = page.waitForRequest(/\/users\/location$/);
  await sheet(page, "confirm").tap();
  return (await report).postDataJSON();
}

test("a call for help goes out with the address that the user finds for it", async () => {
  const page = await dialForHelp();
  expect(await sheet(page, "address").innerText()).toMatch(/^120 West 3rd Street\nManhattan, NY 10012/);

  await sheet(page, "edit").tap();
  await page.evaluate(() => window.__phone.keyboard.show(300));
  await sheet(page, "edit.street").fill("nowhere at all");
  await sheet(page, "edit.no-results").waitFor();
  await sheet(page, "edit.street").fill("742 map");
  await sheet(page, "edit.suggestion.0").tap();
  await expect.poll(() => sheet(page, "edit.street").inputValue()).toMatch(/^742 Maple Street, Springfield/);
  await sheet(page, "edit.continue").tap();
  await expect.poll(() => sheet(page, "address").innerText()).toMatch(/^742 Maple Street\nSpringfield, IL/);

  expect(await confirmAndReadPlace(page)).toEqual({ latitude: 39.78172, longitude: -89.65015 });
  await expectRinging(page);
  await sheet(page, "address").waitFor({ state: "detached" });
});

test("a call for help that failed is made again at one press, from the same place; the next one from home", async () => {
  const page = await dialForHelp();
  await page.evaluate(() => window.__phone.permissions.set("location", "granted"));
  await sheet(page, "use-current-location").tap();
  await expect.poll(() => sheet(page, "address").innerText()).toMatch(/^250 Park Avenue/);
  await page.evaluate(() => window.__phone.line.failNextStart("service-unavailable"));
  await confirmAndReadPlace(page);
  await button(page, "Call again").tap();
  await expectRinging(page);

  await button(page, "End call").tap();
  await button(page, "Dismiss").tap();
  await pressCall(page);
  expect(await sheet(page, "address").innerText()).toMatch(/^120 West 3rd Street/);
  expect(await confirmAndReadPlace(page)).not.toEqual({ latitude: 40.75501, longitude: -73.97571 });
  await expectRinging(page);
});

test("help joins a running call once its place is confirmed, whoever is declined or answered before, and nobody comes between", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await page.evaluate(() => window.__phone.calls.start("+19175550142", "dialer"));
  await page.getByText("Call connected").first().waitFor();
  for (const name of ["Call options", "Add participant", "Open dialer"]) await button(page, name).tap();
  for (const key of "911") await button(page, key).tap();
  await button(page, "Call").tap();
  await sheet(page, "address").waitFor();
  const title = () => page.evaluate(() => window.__phone.calls.list().calls.at(-1)?.title);
  expect(await title()).toBe("Maya Torres");
  await sheet(page, "edit").tap();
  await sheet(page, "edit.street").fill("742 map");
  await page.evaluate(() => window.__phone.line.say("I smell smoke."));
  const top = async (text: string) => (await page.getByText(text).first().boundingBox())?.y ?? Number.NaN;
  expect(await top("I smell smoke.")).toBeLessThan(await top("Address used for 911 call"));
  for (const answer of ["Decline", "Answer"]) {
    await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
    await button(page, answer).tap();
    await button(page, answer).waitFor({ state: "detached" });
  }
  await expect.poll(title).toBe("Lakeside Clinic");
  await sheet(page, "edit.suggestion.0").tap();
  await sheet(page, "edit.continue").tap();
  await sheet(page, "confirm").tap();
  await expect.poll(title).toBe("Lakeside Clinic, 911");

  await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
  await page.waitForTimeout(1000);
  expect(await button(page, "Answer").count()).toBe(0);
});

test.each([
  ["for another who has been waiting", true, [["Maya Torres, 911", "connected"]]],
  ["and nobody else is there", false, [["911", "ringing"]]],
])(
  "help is called though the other side hangs up before its place is confirmed, %s",
  async (_who, isWaiting, calls) => {
    const page = await open("/recents", await createUser());
    await page.waitForFunction(() => window.__phone?.calls !== undefined);
    await page.evaluate(() => window.__phone.calls.start("+19175550142", "dialer"));
    await page.getByText("Call connected").first().waitFor();
    if (isWaiting) {
      await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
      await button(page, "Answer").tap();
      await page.getByRole("heading", { name: "Call details, Lakeside Clinic" }).waitFor();
    }
    for (const name of ["Call options", "Add participant", "Open dialer", ..."911", "Call"])
      await button(page, name).tap();
    await sheet(page, "address").waitFor();
    await page.evaluate(() => window.__phone.line.hangUp());
    await page
      .getByText(isWaiting ? "Lakeside Clinic hung up" : "Call Ended")
      .first()
      .waitFor({ state: "attached" });
    if (!isWaiting) {
      // A call that comes meanwhile is shown above the question and can be declined.
      await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
      await button(page, "Decline").tap();
    }
    await sheet(page, "confirm").tap();
    await expect.poll(() => listCalls(page)).toEqual(calls);
  },
);

test("a link calls help, and nobody else, in a running call, and over the screen of an ended one", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await page.evaluate(() => window.__phone.calls.start("+19175550142", "dialer"));
  await page.getByText("Call connected").first().waitFor();
  await page.evaluate(() => window.__phone.linking.receive("mavu://call?number=%2B13125550107"));
  await page.getByText("Can't call (312) 555-0107 during another call.").first().waitFor();
  expect(await button(page, "Call").count()).toBe(0);
  const followLink = async () => {
    await page.evaluate(() => window.__phone.linking.receive("mavu://call?number=911"));
    await pressCall(page);
    await sheet(page, "confirm").tap();
  };
  await followLink();
  await expect.poll(() => listCalls(page)).toEqual([["Maya Torres, 911", "connected"]]);
  await button(page, "End call").tap();
  await page.getByText("Call Ended").waitFor();
  await followLink();
  await expectRinging(page);
});

test("help can call back over the screen of the ended call, and keeps nobody else out", async () => {
  const page = await dialForHelp();
  await sheet(page, "confirm").tap();
  await expectRinging(page);
  // A second tap doesn't end the emergency call that has just begun, but a key on the keyboard does.
  await button(page, "End call").press("Enter");
  await page.getByText("Call Ended").waitFor();
  await page.evaluate(() => window.__phone.line.callIn("911"));
  await button(page, "Answer").tap();
  await page.getByText("Call connected").first().waitFor();
  expect(await page.evaluate(() => window.__phone.calls.list().calls)).toMatchObject([
    { title: "911", state: "connected" },
  ]);
  await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
  await button(page, "Answer").waitFor();
});

test("a call for help goes out from where the phone is, once it may tell", async () => {
  const page = await dialForHelp();
  await page.evaluate(() => window.__phone.permissions.set("location", "blocked"));
  await sheet(page, "use-current-location").tap();
  await sheet(page, "location-permission-help.video-container").waitFor();
  await sheet(page, "location-permission-help.back").tap();

  await page.evaluate(() => window.__phone.permissions.set("location", "granted"));
  await sheet(page, "use-current-location").tap();
  await expect.poll(() => sheet(page, "address").innerText()).toMatch(/^250 Park Avenue\nManhattan, NY/);
  expect(await confirmAndReadPlace(page)).toEqual({ latitude: 40.75501, longitude: -73.97571 });
  await expectRinging(page);
});

test("the registered address is replaced by one that was typed, shown and confirmed", async () => {
  const page = await open("/gallery/emergency-address", await createUser());
  await editor(page, "street").fill("12 Oak St Apt 7C, Chicago, IL");
  await editor(page, "save").tap();
  await expect.poll(() => editor(page, "apt").inputValue()).toBe("7C");
  await editor(page, "save").tap();
  await editor(page, "street").waitFor({ state: "detached" });
  await page.reload();
  await expect
    .poll(() => page.getByTestId("registered-address").innerText())
    .toBe("12 Oak Street, Apt 7C, Chicago, IL 60610");
});

test("the address editor stands back for a call and for the support, and loses no letter", async () => {
  const page = await open("/gallery/emergency-address", await createUser());
  await editor(page, "street").fill("nowhere at all");
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
  await button(page, "Answer").tap();
  await button(page, "End call").tap();
  await button(page, "Dismiss").tap();
  expect(await editor(page, "street").inputValue()).toBe("nowhere at all");

  await editor(page, "street").tap();
  await editor(page, "close").tap();
  await button(page, "Keep editing").tap();
  await expect
    .poll(() => editor(page, "street").evaluate((field) => field === document.activeElement))
    .toBe(true);
  await page.getByRole("link", { name: "contact us" }).tap();
  await page.waitForURL(/\/support\?/);
  await editor(page, "street").waitFor({ state: "detached" });
});
