import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const open = phoneForEachTest();
const service = steerService();

const HOTSPOT = { status: 200, contentType: "text/html", body: "<html>Accept our terms to go online</html>" };

test("a hotspot's page in place of every answer is forgotten once there is a network", async () => {
  const page = await open("/recents", await createUser());
  await page.getByText("Lakeside Clinic").waitFor();

  await page.route(/\/api\//, (route) => route.fulfill(HOTSPOT));
  await page.reload();
  // What was known stays on the screen, and the user signed in.
  await page.getByText("Lakeside Clinic").waitFor();
  await page.getByRole("tab", { name: "Voicemail" }).click();
  await page.getByRole("tab", { name: "Recents" }).click();
  await page.goto(new URL("/support", page.url()).href);
  await page.getByText("Unable to load support. Please try again later.").waitFor();

  await page.unroute(/\/api\//);
  await page.goto(new URL("/recents", page.url()).href);
  await page.getByText("Lakeside Clinic").waitFor();
  expect(await page.getByText("Something went wrong").count()).toBe(0);
});

test("calls that can't be read are not taken for none", async () => {
  const user = await createUser();
  await service.rule({ path: "/calls/recent", status: 500, phoneNumber: user, times: 4 });
  const page = await open(`/recents/call-history/${encodeURIComponent("+19175550142")}`, user);
  const notice = page.getByTestId("call-history-unavailable.footer");
  await notice.getByText("Couldn't load your recents").waitFor();
  expect(await page.getByText("No call history").count()).toBe(0);
  await notice.getByRole("button", { name: "Try again" }).tap();
  await page.getByTestId("call-history").getByText("Missed").first().waitFor();
});

test("a suspended user can log out", async () => {
  const phoneNumber = await createUser();
  await service.changeUser(phoneNumber, { suspended: true });
  const page = await open("/", phoneNumber);
  await page.getByRole("button", { name: "Log Out" }).click();
  await page.getByRole("button", { name: /Get Started/i }).waitFor();
});

test("a phone that was blocked can be used again at once, though its user has logged out", async () => {
  const page = await open("/", await createUser());
  await page.getByRole("tablist").waitFor();
  const uid = await page.evaluate(() => localStorage.getItem("mavu.device\\installation-id"));
  await service.blockDevice(uid ?? "");
  await page.reload();
  await page.getByRole("button", { name: "Log Out" }).click();
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem("mavu.auth.session\\mavu-auth_session_data")))
    .toBe(null);
  await service.blockDevice(uid ?? "", false);
  await page.getByRole("button", { name: "Try again" }).click();
  await page.getByRole("button", { name: /Get Started/i }).waitFor();
});

const home = (page: Page) => page.waitForURL(/\/(recents|contacts|voicemail|settings)(\?|$)/);

test("each screen that a link or a reload opens alone leads back to a tab", async () => {
  const page = await open("/recents", await createUser());
  await page.getByText("Lakeside Clinic").waitFor();
  const number = encodeURIComponent("+12125550142");
  for (const [path, way] of [
    [`/recents/contact/${number}`, "Back"],
    [`/voicemail/contact/${number}`, "Back"],
    [`/contacts/call-history/${number}`, "Back"],
    ["/settings/quick-replies", "Back"],
    ["/support", "Close"],
  ] as const) {
    await page.goto(new URL(path, page.url()).href);
    await page.getByRole("button", { name: way, exact: true }).last().click();
    await home(page);
  }
});
