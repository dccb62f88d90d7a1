import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a call shows whom the phone's contacts know, and closes with the caller", async () => {
  const phone = await startPhone({ user: await createUser() });
  // Above the calls: "Show caller IDs".
  await phone.press("Allow");
  await phone.controls().line.callIn("+13055550129");
  await phone.see("Rosa Delgado");
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.sees("Decline")).toBe(false);

  await phone.controls().line.callIn("+14155550121");
  await phone.press("Answer");
  await phone.see("Call connected");
});

test("a user elsewhere declines or answers in the phone's notification", async () => {
  const phone = await startPhone({ user: await createUser() });
  const ring = async () => {
    phone.turnTo("background");
    await phone.controls().line.callIn("+14155550121", "Amir Haddad");
    await expect.poll(phone.notifications).toEqual(["Amir Haddad"]);
  };
  await ring();
  phone.pressInNotification("Decline");
  await expect.poll(phone.notifications).toEqual([]);
  expect(phone.sees("Decline")).toBe(false);

  await ring();
  phone.pressInNotification("Answer");
  phone.turnTo("active");
  await phone.see("Call connected");
  // Now it tells of the call that goes on.
  await expect.poll(phone.notifications).toEqual(["Amir Haddad"]);
});

test("an address half typed is still there after a call", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.go("/settings/profile");
  await phone.press("profile-address");
  await phone.type("settings.emergency-address.street", "742 Maple");
  await phone.controls().line.callIn("+14155550121");
  await phone.press("Answer");
  await phone.see("Call connected");
  expect(phone.texts()).not.toContain("742 Maple");
  await phone.press("End call");
  await phone.press("Dismiss");
  await expect.poll(phone.texts).toContain("742 Maple");
});
