import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/contacts/phone";
import type {} from "#/src/platform/rtc/controls";
import { button, phoneForEachTest } from "./phone";

const openPhone = phoneForEachTest();

const STRANGER = "+12125550166";
const NEW_NUMBER = "+12125550167";

/** Somebody calls, and hangs up again; the service refuses whom the user has blocked. */
const callIn = (page: Page, number: string) =>
  page.evaluate(async (caller) => {
    const { line } = window.__phone;
    const answer = await line.callIn(caller).then(
      () => "rings",
      () => "refused",
    );
    if (answer === "rings") await line.hangUp();
    return answer;
  }, number);

test("somebody who was missed becomes a favourite, and doesn't get through while blocked", async () => {
  const page = await openPhone("/recents", await createUser());
  await button(page, /^Maya Torres/)
    .first()
    .waitFor();
  await expect.poll(() => callIn(page, STRANGER).catch(String)).toBe("rings");

  await button(page, "Details, (212) 555-0166").tap();
  await button(page, "Create New Contact").tap();
  await page.getByPlaceholder("First name").fill("Sam");
  await button(page, "Save").tap();
  await button(page, "Add to Favorites").tap();
  await page.getByText("Great! we added Sam to your favorites").waitFor();

  await button(page, "Block this caller").tap();
  await button(page, "Block Contact").tap();
  await button(page, "Unblock this caller").waitFor();
  await expect.poll(() => callIn(page, STRANGER)).toBe("refused");
  await button(page, "Unblock this caller").tap();
  await button(page, "Block this caller").waitFor();
  await expect.poll(() => callIn(page, STRANGER)).toBe("rings");

  await page.getByRole("tab", { name: "Contacts" }).tap();
  await button(page, /^Sam, Mobile/).waitFor();
  await page.evaluate((value) => {
    const phones = [{ label: "Mobile", value }];
    const { contacts } = window.__phone;
    contacts.reset(contacts.list().map((each) => (each.firstName === "Sam" ? { ...each, phones } : each)));
  }, NEW_NUMBER);
  await page.getByTestId(new RegExp(`^favorite-.*${NEW_NUMBER.slice(1)}`)).tap();
  const called = () =>
    page.evaluate(() => window.__phone.calls.list().calls.map(({ otherSideNumber }) => otherSideNumber));
  await expect.poll(called).toContain(NEW_NUMBER);
});

test("the picker adds a number to a contact, and a favourite with the number that is meant", async () => {
  const page = await openPhone("/recents/contact/%2B18335550163", await createUser());
  await button(page, "Add to Existing Contact").tap();
  await page.getByPlaceholder("Search").fill("kim");
  await button(page, "Daniel Kim").tap();
  await page.getByText("Contact updated").waitFor();
  await page.getByRole("heading", { name: "Daniel Kim" }).waitFor();

  await page.getByRole("tab", { name: "Contacts" }).tap();
  await page.getByRole("radio", { name: "Favorites" }).tap();
  await button(page, "Add a contact to favorites").tap();
  await button(page, "Daniel Kim").tap();
  await button(page, "Work (213) 555-0109").tap();
  await button(page, "Daniel Kim, Work · (213) 555-0109").waitFor();

  await button(page, "Contact info, Daniel Kim").tap();
  await page.getByRole("heading", { name: "Daniel Kim" }).waitFor();
  await page.reload();
  await button(page, "Back").tap();
  await page.getByRole("radio", { name: "Favorites", checked: true }).waitFor();
});

test("the directory tells who is open by now, not as it was opened", async () => {
  const page = await openPhone("/contacts", await createUser());
  const bank = page.getByRole("button", { name: /^Harbor Bank, .*(Open|Closed)$/ });
  const comeBackAt = async (time: string) => {
    await page.clock.setFixedTime(time);
    await page.evaluate(() => {
      window.__phone.appState.set("background");
      window.__phone.appState.set("active");
    });
  };
  await comeBackAt("2026-12-16T11:00:00-05:00");
  await page.getByText("Service Directory", { exact: true }).click();
  await expect.poll(() => bank.getAttribute("aria-label")).toMatch(/Open$/);
  await comeBackAt("2026-12-16T23:00:00-05:00");
  await expect.poll(() => bank.getAttribute("aria-label")).toMatch(/Closed$/);
});

test("a low window leaves the way to the support free when the directory can't be loaded", async () => {
  const user = await createUser();
  await steerService().rule({ path: "/content/service-providers", status: 404, phoneNumber: user });
  const page = await openPhone("/contacts", user);
  await page.setViewportSize({ width: 320, height: 568 });
  await page.getByText("Service Directory", { exact: true }).click();
  await page.getByText("contact support.").click();
  await page.waitForURL("**/support*");
});
