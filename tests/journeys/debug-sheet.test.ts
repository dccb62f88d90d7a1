import { expect, it } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/features/calls/controls";
import { phoneForEachTest } from "./phone";

const open = phoneForEachTest();

it("steers a feature, opens a step of the registration and leads back", async () => {
  const page = await open("/recents", await createUser(), {
    "mavu.stores\\mavu.store.debug": JSON.stringify({ state: { bubbleHidden: false }, version: 0 }),
  });
  const bubble = page.getByTestId("debug-bubble");
  const sheet = page.getByTestId("debug-sheet");
  const openTab = async (name: string) => {
    await bubble.tap();
    await sheet.getByRole("tab", { name, exact: true }).click();
  };

  await openTab("Features");
  await sheet.getByRole("button", { name: "Recents" }).click();
  await sheet.getByRole("button", { name: "Few Items" }).click();
  await sheet.getByText("Mock count").waitFor();
  await sheet.getByRole("button", { name: "Close debugger" }).click();
  await expect.poll(() => page.getByTestId("recents-list").getByRole("listitem").count()).toBe(2);
  expect(await bubble.textContent()).toContain("1");

  await openTab("Onboarding");
  await sheet.getByRole("button", { name: "Birthday" }).click();
  await sheet.getByText("birthday", { exact: true }).waitFor();
  await sheet.getByRole("button", { name: "Close debugger" }).click();
  await page.waitForURL("**/birthday");

  await bubble.click();
  await sheet.getByRole("button", { name: "Finish mock" }).click();
  await sheet.getByRole("button", { name: "Close debugger" }).click();
  await page.getByTestId("recents-list").waitFor();

  // The tools for calls are there during one, and their page scrolls by itself.
  await page.evaluate(() => void window.__phone.calls.start("+13125550107"));
  await page.getByText("Call connected").first().waitFor();
  await openTab("General");
  const last = sheet.getByRole("button", { name: "Show Quendo → Mavu Modal" });
  const isInSight = () => last.evaluate((button) => button.getBoundingClientRect().bottom < innerHeight - 40);
  expect(await isInSight()).toBe(false);
  await sheet.getByText("Debugger").hover();
  await page.mouse.move(200, 500);
  // A finger meets the page before until the chosen one has slid in.
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 5000);
      return isInSight();
    })
    .toBe(true);
  await sheet.getByRole("button", { name: "Close debugger" }).tap();
  await page.getByRole("button", { name: "End call" }).tap();
  await page.getByText("Call Ended").waitFor();
});
