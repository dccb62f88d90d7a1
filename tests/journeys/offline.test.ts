import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { answered, changesSent, loseNetwork, phoneForEachTest, regainNetwork } from "./phone";

const openPhone = phoneForEachTest();
const service = steerService();

const voicemailTab = (page: Page) => page.getByTestId("tab-voicemail");

test("an app opened without a network shows what it knew, and catches up once there is one", async () => {
  const phoneNumber = await createUser();
  const page = await openPhone("/recents", phoneNumber);
  await page.getByText("Lakeside Clinic").waitFor();
  await expect.poll(() => voicemailTab(page).textContent()).toContain("2");

  const asked = await loseNetwork(page);
  await page.reload();
  await page.getByText("Lakeside Clinic").waitFor();
  expect(await voicemailTab(page).textContent()).toContain("2");
  const attempts = () => asked.filter((url) => url.endsWith("/voicemails")).length;
  await expect.poll(attempts).toBe(4);

  await service.leaveVoicemail(phoneNumber, { from_number: "+12125550142" });
  await regainNetwork(page);
  await expect.poll(() => voicemailTab(page).textContent()).toContain("3");
});

test("why nothing could be loaded yet is told above the button to try again", async () => {
  const page = await openPhone("/gallery", await createUser());
  await loseNetwork(page);
  await page.goto(new URL("/recents", page.url()).href);
  const edges = async () => {
    const notice = await page.getByText("No internet connection.").boundingBox();
    const title = await page.getByText("Couldn't load your recents").boundingBox();
    return notice && title && notice.y + notice.height < title.y;
  };
  await expect.poll(edges).toBe(true);
});

test("what is changed without a network outlasts a restart, and reaches the service later", async () => {
  const page = await openPhone("/recents", await createUser());
  const maya = page.getByRole("checkbox", { name: /^Maya Torres, Missed/ });
  const rowCount = () => page.getByRole("listitem").count();
  await page.getByRole("button", { name: "Edit", exact: true }).tap();
  await maya.waitFor();
  const count = await rowCount();
  // Without a network, a service can only be chosen by who knows what is signed.
  await answered(page, "/compliance/consents");

  await loseNetwork(page);
  await maya.tap();
  await page.getByRole("button", { name: "Delete selected" }).tap();
  await page.getByText(/^No internet connection\. Your change will be sent/).waitFor();
  await page.goto(new URL("/compliance/change-service-type?targetForm=IP%20Relay", page.url()).href);
  await page.getByTestId("change-service-type-change").tap();
  await page.getByText("Have you used IP Relay before?").waitFor();

  await page.goto(new URL("/recents", page.url()).href);
  await page.getByText("Lakeside Clinic").waitFor();
  await expect.poll(rowCount).toBe(count - 1);

  await page.getByTestId("tab-settings").tap();
  await page.getByRole("button", { name: "Log Out" }).tap();
  await page.getByText(/Changes you made without a connection haven't been sent yet/).waitFor();
  await page.getByRole("button", { name: "Cancel" }).tap();
  await page.getByTestId("tab-recents").tap();

  const saved = page.waitForResponse(
    (response) =>
      response.request().method() === "PATCH" && /\/settings$/.test(response.url()) && response.ok(),
  );
  await regainNetwork(page);
  expect(await (await saved).json()).toMatchObject({ communication_preference: "typing" });
  await page.reload();
  await page.getByText("Lakeside Clinic").waitFor();
  await expect.poll(rowCount).toBe(count - 1);
});

test("a history cleared without a network takes no call along that came later", async () => {
  const phoneNumber = await createUser();
  const page = await openPhone("/recents", phoneNumber);
  await page.getByText("Lakeside Clinic").waitFor();
  await loseNetwork(page);
  await page.getByRole("button", { name: "More options", exact: true }).tap();
  await page.getByRole("menuitem", { name: "Clear All" }).tap();
  await page.getByRole("button", { name: "Delete", exact: true }).tap();
  await page.getByText(/^No internet connection\. Your change will be sent/).waitFor();

  await service.line(phoneNumber, { do: "call-in", number: "+13125550187" });
  await service.line(phoneNumber, { do: "hang-up" });
  const deleted = page.waitForResponse(
    (response) => response.request().method() === "DELETE" && /\/calls\/bulk$/.test(response.url()),
  );
  await regainNetwork(page);
  await deleted;
  await page.reload();
  await page.getByText("(312) 555-0187").waitFor();
  // What the phone had kept comes first, then what the service has.
  await expect.poll(() => page.getByText("Lakeside Clinic").count()).toBe(0);
});

test("what comes while the answer to a deletion of everything gets lost is kept", async () => {
  const phoneNumber = await createUser();
  const page = await openPhone("/recents", phoneNumber);
  const unseen = page.getByRole("listitem").getByText("(312) 555-0187");
  const deleteAll = async (option: string) => {
    await page.getByRole("button", { name: "More options", exact: true }).tap();
    await page.getByRole("menuitem", { name: option }).tap();
    await page.getByRole("button", { name: "Delete", exact: true }).tap();
  };
  /** The service carries out the deletion, but its answer gets lost. */
  const loseAnswer = async (path: RegExp, meanwhile: () => Promise<unknown>) => {
    let isLost = false;
    await page.route(path, async (route) => {
      if (isLost || route.request().method() !== "DELETE") return route.continue();
      isLost = true;
      await route.fetch();
      await meanwhile();
      await route.abort();
    });
  };

  await page.getByText("Lakeside Clinic").waitFor();
  await loseAnswer(/\/calls\/bulk$/, async () => {
    await service.line(phoneNumber, { do: "call-in", number: "+13125550187" });
    await service.line(phoneNumber, { do: "hang-up" });
  });
  await deleteAll("Clear All");
  await unseen.waitFor();

  await voicemailTab(page).tap();
  // Recents suggests her, too, and has a menu of its own.
  await page.getByTestId("voicemail-list").getByText("Maya Torres").first().waitFor();
  await loseAnswer(/\/voicemails$/, () =>
    service.leaveVoicemail(phoneNumber, { from_number: "+13125550187" }),
  );
  await deleteAll("Delete All");
  await unseen.waitFor();

  await changesSent(page);
  await page.reload();
  await unseen.waitFor();
  await page.getByTestId("tab-recents").tap();
  await unseen.waitFor();
});
