import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("news from the service is shown in the open app, too, and leads where it says", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.see("Lakeside Clinic");
  phone.receivePush({
    tag: "news",
    title: "Calls look better",
    message: "Choose your colours",
    channelId: "general",
    body: JSON.stringify({ type: "general", deepLink: "mavu://settings/appearance" }),
  });
  await expect.poll(() => phone.notifications("general")).toEqual(["Calls look better"]);
  await phone.pressInNotification("Calls look better");
  await phone.see("Appearance");
});
