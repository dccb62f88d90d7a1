import { expect, it } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const open = phoneForEachTest();

it("steers a feature, opens a step of the registration and leads back", async () => {
  const page = await open("/recents", await createUser(), {
    "mavu.stores\\mavu.store.debug": JSON.stringify({ state: { bubbleHidden: false }, version: 0 }),
  });
  const bubble = page.getByTestId("debug-bubble");
  const sheet = page.getByTestId("debug-sheet");
  const openTab = async (name: string) => {
    await bubble.click();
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
});
