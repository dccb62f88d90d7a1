import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/permissions";
import { button, goBack, phoneForEachTest } from "./phone";

const openPhone = phoneForEachTest();
const openRecents = async () => openPhone("/recents", await createUser());

const row = (page: Page, name: string) => button(page, new RegExp(`^${name},`)).first();
const rowCount = (page: Page) => page.getByRole("listitem").count();

async function chooseFromMenu(page: Page, item: string): Promise<void> {
  await button(page, "More options").tap();
  await page.getByRole("menuitem", { name: item }).tap();
}

test("shows who called and where, calls back at a touch, and opens the details", async () => {
  const page = await openRecents();
  await row(page, "Maya Torres, Missed call, 2 calls").waitFor();
  await row(page, "Harbor Bank, Outgoing call, Mavu · New York, NY").waitFor();

  await row(page, "Amir Haddad").tap();
  const called = () => page.evaluate(() => window.__phone.calls.list().calls[0]?.otherSideNumber);
  await expect.poll(called).toBe("+14155550121");
  await page.evaluate(() => window.__phone.calls.end());

  await page.goto(new URL("/recents", page.url()).href);
  await button(page, "Details, Maya Torres").first().tap();
  await page.waitForURL(/\/recents\/contact\/.*9175550142/);
  await goBack(page);
  await button(page, "Details, Harbor Bank").tap();
  await page.waitForURL(/\/recents\/service-provider\/harbor-bank/);
});

test("filters calls, and deletes chosen ones for good", async () => {
  const page = await openRecents();
  await row(page, "Maya Torres").waitFor();
  const count = await rowCount(page);

  await page.getByRole("radio", { name: "Spam" }).tap();
  await expect.poll(() => rowCount(page)).toBe(1);
  await button(page, "Edit").tap();
  await expect.poll(() => rowCount(page)).toBe(count);

  await page.getByRole("checkbox", { name: /^Maya Torres, Missed/ }).tap();
  await page.getByRole("checkbox", { name: /^Anonymous/ }).tap();
  await page.getByText("2 selected").waitFor();
  await button(page, "Delete selected").tap();
  await page.getByText("0 selected").waitFor();
  expect(await rowCount(page)).toBe(count - 2);
  await page.keyboard.press("Escape");
  await button(page, "Edit").waitFor();

  await page.reload();
  await row(page, "Harbor Bank").waitFor();
  await expect.poll(() => rowCount(page)).toBe(count - 2);
});

test("brings calls back that could not be deleted", async () => {
  const page = await openRecents();
  await row(page, "Maya Torres").waitFor();
  const count = await rowCount(page);
  await page.route("**/calls/bulk", (route) =>
    route.request().method() === "DELETE" ? route.fulfill({ status: 400, json: {} }) : route.continue(),
  );
  await chooseFromMenu(page, "Clear All");
  await button(page, "Cancel").tap();
  expect(await rowCount(page)).toBe(count);

  await chooseFromMenu(page, "Clear All");
  await button(page, "Delete").tap();
  await page.getByText("Couldn't delete your calls").waitFor();
  await expect.poll(() => rowCount(page)).toBe(count);
});

test("offers somebody to call while there is no history", async () => {
  const page = await openRecents();
  await button(page, "Edit").tap();
  await button(page, "Select All").tap();
  await button(page, "Delete selected").tap();
  await button(page, "Delete").tap();
  await page.getByText("Ready when you are").waitFor();
  await page.getByText("0 selected").waitFor({ state: "detached" });
  await button(page, "Call Mom").tap();
  const called = () => page.evaluate(() => window.__phone.calls.list().calls[0]?.otherSideNumber);
  await expect.poll(called).toBe("+19175550112");
});

test("names callers once the contacts may be read", async () => {
  const page = await openRecents();
  await row(page, "Maya Torres").waitFor();
  await page.evaluate(() => window.__phone.permissions.set("contacts", "denied"));
  await page.reload();
  await row(page, "\\(917\\) 555-0142").waitFor();
  await button(page, "Allow").tap();
  await page.getByTestId("permission-prompt").getByRole("button", { name: "Allow", exact: true }).tap();
  await row(page, "Maya Torres").waitFor();
  await page.getByText("Show caller IDs").waitFor({ state: "detached" });
});
