import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { changeUser, createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const open = phoneForEachTest();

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

test("a suspended user can log out", async () => {
  const phoneNumber = await createUser();
  await changeUser(phoneNumber, { suspended: true });
  const page = await open("/", phoneNumber);
  await page.getByRole("button", { name: "Log Out" }).click();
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
