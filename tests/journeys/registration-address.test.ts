import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { steerService } from "#/server/steer";
import type {} from "#/src/platform/keyboard/phone";
import type {} from "#/src/platform/permissions/phone";
import { button, phoneForEachTest } from "./phone";
import { arrive, openStep } from "./registration-step";

const openPhone = phoneForEachTest();
const service = steerService();

const part = (page: Page, name: string) => page.getByTestId(`onboarding.address.${name}`);

/** Opens the search, to replace the known address. */
async function openSearch() {
  const { page, phoneNumber } = await openStep(openPhone, "address");
  // Closing the explanation leads back to this question, not to the one before.
  await page.getByRole("link", { name: "Learn more" }).tap();
  await button(page, "Close").tap();
  await page.getByLabel("Clear street address").tap();
  await page.evaluate(() => window.__phone.keyboard.show(300));
  return { page, phoneNumber };
}

test("a street is found, gets its number and apartment, and is saved", async () => {
  const { page, phoneNumber } = await openSearch();
  await part(page, "input").fill("nowhere at all");
  await part(page, "suggestion.no-results").waitFor();
  await part(page, "input").fill("old mill");
  await part(page, "suggestion.0").tap();
  await part(page, "street-number").and(page.locator(":focus")).fill("12");
  await part(page, "continue").tap();
  await part(page, "apt").and(page.locator(":focus")).fill("4B ");

  await service.rule({ path: "/user/address", method: "PUT", status: 400, times: 1, phoneNumber });
  await part(page, "continue").tap();
  await part(page, "submit-error").getByText("Please check your address and try again.").waitFor();
  const save = page.waitForRequest((request) => request.method() === "PUT");
  await part(page, "continue").tap();
  expect((await save).postDataJSON()).toMatchObject({
    street_number: "12",
    street_name: "Old Mill Road",
    apt: "4B",
    zip_code: "12498",
  });
  await arrive(page, "ssn");
});

test("the address is found by the phone's place, once it may be told and lies in the country", async () => {
  const { page } = await openSearch();
  const locate = () => part(page, "use-current-location").tap();
  await page.evaluate(() => {
    const { permissions } = window.__phone;
    permissions.set("location", "blocked");
    permissions.setLocation({ latitude: 32.06, longitude: 34.78, countryCode: "IL" });
  });
  await locate();
  await part(page, "location-modal.dismiss").tap();

  await page.evaluate(() => window.__phone.permissions.set("location", "granted"));
  await locate();
  await part(page, "lookup-feedback").getByText("Please provide a valid U.S address").waitFor();

  await page.evaluate(() =>
    window.__phone.permissions.setLocation({ latitude: 40.7536, longitude: -73.9832, countryCode: "US" }),
  );
  await part(page, "input").fill("x");
  await part(page, "input").fill("");
  await locate();
  await part(page, "suggestion.0").tap();
  await expect.poll(() => part(page, "input").innerText()).toBe("250 Park Avenue, Manhattan, NY");
  await part(page, "continue").tap();
  await arrive(page, "ssn");
});
