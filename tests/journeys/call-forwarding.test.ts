import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/platform/call-forwarding/phone";
import type {} from "#/src/platform/rtc/controls";
import { answered, button, phoneForEachTest, quietenLine } from "./phone";

const openPhone = phoneForEachTest();
const openDesktop = phoneForEachTest({ isMobile: false, hasTouch: false });
const service = steerService();
const GRANTED = {
  "phone.permissions\\statuses": JSON.stringify({
    microphone: "granted",
    notifications: "granted",
    contacts: "granted",
    call_phone: "granted",
  }),
};
const dialled = (page: Page) => page.evaluate(() => window.__phone.callForwarding.dialled());
/** Until the service knows which carrier was chosen. A later change of the forwarding begins with it. */
const waitForCarrier = (page: Page) => page.waitForResponse(/\/mobile-carriers\/user$/);
/** With a mobile network: the line plays it, and is there a moment after the app. */
async function openAgain(page: Page, path: string) {
  await page.goto(new URL(path, page.url()).href);
  await quietenLine(page);
}

test("finds the carrier, forwards calls, sees it confirmed, and switches it off again", async () => {
  const page = await openPhone("/call-forwarding", await createUser(), GRANTED);
  const search = page.getByRole("textbox", { name: "Search more carriers" });
  await search.tap();
  await search.fill("My Carrier");
  await button(page, "support team").tap();
  await button(page, "Close").tap();
  await button(page, "support team").tap({ trial: true });
  await search.fill("consumer");
  await page.getByRole("button", { name: "Consumer Cellular" }).tap();
  await expect.poll(() => search.inputValue()).toBe("Consumer Cellular");

  // The network doesn't take the code at first.
  await page.evaluate(() => window.__phone.line.rejectNext("code"));
  await button(page, "Activate").tap();
  await page.getByText("Call forwarding setup failed").waitFor();
  const carrierKept = waitForCarrier(page);
  await button(page, "Activate").tap();
  await page.getByText("We successfully enabled call forwarding!").waitFor();
  const code = expect.stringMatching(/^\*21\*\d{10}#$/);
  expect(await dialled(page)).toEqual([code, code]);
  await button(page, "Take me to Mavu!").tap();
  await page.getByRole("tablist").waitFor();

  await carrierKept;
  await openAgain(page, "/call-forwarding");
  await expect.poll(() => search.inputValue()).toBe("Consumer Cellular");
  await button(page, "Disable").tap();
  await page.getByText("We disabled call forwarding.").waitFor();
  expect(await dialled(page)).toEqual(["#21#"]);
});

test("leads on from a forwarding that no longer works, from a refused one, and out of it before a deletion", async () => {
  const phoneNumber = await createUser();
  // The service still knows of a forwarding that the carrier has dropped since.
  await service.changeUser(phoneNumber, { settings: { call_forwarding_enabled: true } });
  const page = await openPhone("/call-forwarding/verifying?source=verify-connection", phoneNumber, GRANTED);
  await page.getByText("Your calls are not forwarded to Mavu").waitFor();
  await button(page, "Try call forwarding again").tap();

  await page.getByRole("radio", { name: "AT&T" }).tap();
  await service.setForwarding(phoneNumber, { refused: true });
  await button(page, "Activate").tap();
  await page.getByText("Let's try a different way").waitFor();

  await button(page, "Other / I don't know").tap();
  await service.setForwarding(phoneNumber, {});
  await button(page, "Reset call forwarding").tap();
  await button(page, "Try call forwarding again").tap();
  const carrierKept = waitForCarrier(page);
  await button(page, "Activate").tap();
  await page.getByText("We successfully enabled call forwarding!").waitFor();
  expect((await dialled(page)).map((code) => code.replace(/\d{10}/, "N"))).toEqual([
    "*21*N#",
    "#21#",
    "*21*N#",
  ]);

  // From here on the service leaves its record as it is, and learns of the end from the app.
  await service.setForwarding(phoneNumber, { enabledAfterMs: null });
  await carrierKept;
  await openAgain(page, "/delete-account/unlink-number");
  await answered(page, "/users/me");
  await button(page, "Disable call forwarding").tap();
  await page.getByText("We disabled call forwarding.").waitFor();
  expect(await dialled(page)).toEqual(["#21#"]);
});

test("the keyboard goes on at the button once it has chosen a carrier", async () => {
  const page = await openDesktop("/call-forwarding", await createUser(), GRANTED);
  const isFocused = page.locator(":focus");
  await page.getByRole("radio", { name: "AT&T" }).press("Enter");
  await button(page, "Activate").and(isFocused).waitFor();
  await page.getByRole("textbox", { name: "Search more carriers" }).fill("consumer");
  await button(page, "Consumer Cellular").press("Enter");
  await button(page, "Activate").and(isFocused).press("Enter");
  await page.getByText("We successfully enabled call forwarding!").waitFor();
});
