import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/audio/index.web";
import type {} from "#/src/platform/notifications/index.web";
import { button, loseNetwork, phoneForEachTest, regainNetwork, setLinePace } from "./phone";

const openPhone = phoneForEachTest();
const badge = (page: Page) => page.getByRole("tab", { name: /^Voicemail/ }).getAttribute("aria-label");

test("a message left by a caller is read, heard by the ear or aloud, rated, shared, answered and deleted", async () => {
  const page = await openPhone("/recents", await createUser());
  await expect.poll(() => badge(page)).toBe("Voicemail, 2");
  // Nobody answers, and the caller waits for the tone.
  await setLinePace(page, 100);
  await page.evaluate(() => window.__phone.line.callIn("+19175550142"));

  const notification = page.getByTestId("notification-banner");
  await expect.poll(() => notification.textContent()).toMatch(/Maya Torres.*New voicemail/);
  await expect.poll(() => badge(page)).toBe("Voicemail, 3");
  await notification.click();
  await page.waitForURL(/\/voicemail\/./);
  await page.getByTestId("transcription::text").getByText("Maya").waitFor();
  await expect.poll(() => badge(page)).toBe("Voicemail, 2");

  const output = () => page.evaluate(() => window.__phone.audio.output());
  expect(await output()).toBe("earpiece");
  await button(page, "Play voicemail").tap();
  await button(page, "Pause voicemail").waitFor();
  await button(page, "Switch to speaker").tap();
  await expect.poll(output).toBe("loudspeaker");
  await button(page, "Playback speed 1x").tap();
  await page.getByRole("slider", { name: /^Playback position, 0:0[1-9]/ }).waitFor();
  // A call pauses the message, which is still paused when the caller has given up.
  await setLinePace(page, 1);
  await page.evaluate(() => window.__phone.line.callIn("+13125550107"));
  await button(page, "Decline").waitFor();
  await page.evaluate(() => window.__phone.line.hangUp());
  await button(page, "Play voicemail").waitFor();

  await button(page, "Yes, the transcript was accurate").tap();
  await page.getByText("Thank you for your feedback!").waitFor();
  await button(page, "Share voicemail").tap();
  await page.getByText(/^Mavu-Voicemail_.*\.txt$/).waitFor();
  await page.keyboard.press("Escape");

  // The notification was opened in another tab, but the way back leads to the list of voicemails all the same.
  await button(page, "Back").tap();
  await page.waitForURL(/\/voicemail(\?|$)/);
  await page.getByRole("listitem").first().tap();
  await button(page, "Call back").tap();
  const called = () => page.evaluate(() => window.__phone.calls.list().calls[0]?.otherSideNumber);
  await expect.poll(called).toBe("+19175550142");
  await page.evaluate(() => window.__phone.calls.end());

  // After a reload on the message's own page, the way back still leads to the list.
  await page.reload();
  await button(page, "Delete voicemail").tap();
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete", exact: true }).tap();
  await page.waitForURL(/\/voicemail(\?|$)/);
  await expect.poll(() => page.getByRole("listitem").count()).toBe(4);
});

test("messages deleted without a network are gone for good, those that came later stay, and no screen is closed", async () => {
  const phoneNumber = await createUser();
  const latest = await steerService().leaveVoicemail(phoneNumber, { from_number: "+19175550142" });
  const page = await openPhone("/voicemail", phoneNumber);
  const rows = page.getByRole("listitem");
  await expect.poll(() => rows.count()).toBeGreaterThan(2);
  const count = await rows.count();
  await page.evaluate((id) => {
    const { appState, notifications } = window.__phone;
    appState.set("background");
    notifications.push({ title: "Maya", data: { deepLink: `mavu://voicemail/${id}` } });
    appState.set("active");
  }, latest.id);
  const notified = () => page.evaluate(() => window.__phone.notifications.posted().length);
  expect(await notified()).toBe(1);

  await loseNetwork(page);
  await rows.first().tap();
  await button(page, "Delete voicemail").tap();
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete", exact: true }).tap();
  await page.waitForURL(/\/voicemail(\?|$)/);
  await expect.poll(() => rows.count()).toBe(count - 1);
  expect(await notified()).toBe(0);

  await button(page, "More options").tap();
  await page.getByRole("menuitem", { name: "Delete All" }).tap();
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete", exact: true }).tap();
  await page.getByText("No Voicemails Yet").waitFor();
  await steerService().leaveVoicemail(phoneNumber, { from_number: "+12125550142" });
  await page.reload();
  await page.getByText("No Voicemails Yet").waitFor();

  await button(page, "Customize your greeting").tap();
  await regainNetwork(page);
  await expect.poll(() => page.getByTestId("tab-voicemail").textContent()).toContain("1");
  expect(page.url()).toContain("/voicemail-greeting");
  await button(page, "Close").tap();
  await expect.poll(() => rows.count()).toBe(1);
});

test("a greeting that can't be saved is not lost", async () => {
  const page = await openPhone("/voicemail", await createUser());
  await button(page, "More options").tap();
  await page.getByRole("menuitem", { name: "Greeting" }).tap();
  const field = page.getByRole("textbox", { name: "Voicemail greeting message" });
  await field.fill("Please leave a message. I read every one.");

  await page.route("**/settings", (route) =>
    route.request().method() === "PATCH" ? route.fulfill({ status: 400, json: {} }) : route.continue(),
  );
  await button(page, "Close").tap();
  await page
    .getByRole("alert", { name: "Save your new greeting?" })
    .getByRole("button", { name: "Save", exact: true })
    .tap();
  // The notice stays until the user closes it, and the editor still has the text.
  await page.waitForTimeout(5000);
  await page.getByText("Couldn't save your greeting.").tap();
  await button(page, "More options").tap();
  await page.getByRole("menuitem", { name: "Greeting" }).tap();
  await expect.poll(() => field.inputValue()).toBe("Please leave a message. I read every one.");
  await button(page, "Save").tap();
  await page.getByText("Couldn't save your greeting.").waitFor();
  await page.unroute("**/settings");
  await button(page, "Try again").tap();

  await page.goto(new URL("/settings/voicemail-greeting", page.url()).href);
  await expect.poll(() => field.inputValue()).toBe("Please leave a message. I read every one.");
});
