import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/rtc/controls";
import { changesSent, goBack, loseNetwork, phoneForEachTest, regainNetwork } from "./phone";

const MAYA = "+19175550142";
const BEN = "+17185550177";
const INTRO = "Casey here, I type my part.";

const open = phoneForEachTest();

const inTab = (page: Page, testId: string) => page.getByTestId(testId).filter({ visible: true });
const isOn = (page: Page, testId: string) => inTab(page, testId).getAttribute("aria-checked");

test("the settings act on the next call", async () => {
  const ownNumber = await createUser();
  const page = await open("/settings", ownNumber);
  // It comes a moment later, and moves the rows below it.
  await page.getByText("Use Mavu for incoming calls").waitFor();
  await inTab(page, "settings-phone-number").tap();
  await inTab(page, "phone-number-caller-id-switch").tap();
  await goBack(page);
  await inTab(page, "settings-call-preferences").tap();
  await inTab(page, "call-pref-hide-bad-language-switch").tap();
  await inTab(page, "call-pref-quick-replies").tap();
  await inTab(page, "quick-replies-intro-message").tap();
  await inTab(page, "quick-reply-editor-input").fill("");
  await page.goBack();
  await page.getByText(/^Hi, I am using text/).waitFor();
  await inTab(page, "quick-replies-intro-message").tap();
  await inTab(page, "quick-reply-editor-input").fill(INTRO);
  await goBack(page);
  await page.getByText(INTRO).waitFor();
  await inTab(page, "quick-replies-intro-send-as-call-starts-switch").tap();
  await goBack(page);
  await inTab(page, "call-pref-language-tone").tap();
  await inTab(page, "language-tone-language").tap();
  await page.getByLabel("Search languages").fill("spanish (us");
  await inTab(page, "language-es-US").tap();
  await goBack(page);
  await page.getByText("Spanish (US)").waitFor();

  await changesSent(page);
  await page.evaluate(async (number) => {
    await window.__phone.line.quiet();
    await window.__phone.line.speed(10);
    await window.__phone.calls.start(number, "dialer");
  }, MAYA);
  await page.getByText(INTRO).first().waitFor();
  await page.evaluate(() => window.__phone.line.say("Where the hell were you?"));
  await page.getByText("Where the h*** were you?").first().waitFor();
  await page.evaluate(() => window.__phone.line.quiet(false));
  await page.getByLabel("Message input").fill("Which number do you see?");
  await page.getByRole("button", { name: "Send message" }).tap();
  const seen = ownNumber.replace(/^\+1(\d{3})(\d{3})/, "$1-$2-");
  await page.getByText(`My phone says ${seen}.`).first().waitFor();
  await page.getByRole("button", { name: "call options", exact: false }).first().tap();
  await page.getByText("Spanish (US)").first().waitFor();
});

test("who is blocked can't call until they are unblocked", async () => {
  const page = await open("/settings/phone-number", await createUser());
  const callIn = (number: string) =>
    page.evaluate((from) => window.__phone.line.callIn(from).then(() => "rings", String), number);

  await inTab(page, "phone-number-blocked-contacts").tap();
  await inTab(page, "blocked-contacts-add").tap();
  await page.getByRole("button", { name: /Ben/ }).first().tap();
  await page.getByRole("button", { name: /^Ben/ }).filter({ visible: true }).waitFor();
  await expect.poll(() => callIn(BEN)).toContain("blocks this number");

  await inTab(page, "blocked-contacts-edit-toggle").tap();
  await page.getByRole("button", { name: /^Unblock, Ben/ }).tap();
  await page.getByRole("button", { name: /^Unblock, Ben/ }).waitFor({ state: "detached" });
  await expect.poll(() => callIn(BEN)).toBe("rings");
});

test("a choice made without a network holds, and reaches the service later", async () => {
  const phoneNumber = await createUser();
  const page = await open("/settings/appearance", phoneNumber);
  const textColor = () =>
    page
      .getByRole("tab", { name: "Dialer" })
      .getByText("Dialer")
      .evaluate((text) => getComputedStyle(text).color);
  const onLight = await textColor();
  await inTab(page, "appearance-dark").tap();
  await expect.poll(textColor).not.toBe(onLight);

  await goBack(page);
  await inTab(page, "settings-phone-number").tap();
  await inTab(page, "phone-number-caller-id-switch").tap({ trial: true });
  await loseNetwork(page);
  await inTab(page, "phone-number-caller-id-switch").tap();
  await page.getByText("Your change will be sent once you're back online.", { exact: false }).waitFor();
  await page.reload();
  await expect.poll(() => isOn(page, "phone-number-caller-id-switch")).toBe("true");
  expect(await textColor()).not.toBe(onLight);

  const saved = page.waitForResponse(
    (answer) => answer.ok() && answer.request().method() === "PATCH" && answer.url().endsWith("/settings"),
  );
  await regainNetwork(page);
  expect(await (await saved).json()).toMatchObject({ verified_caller_id_enabled: true });
});
