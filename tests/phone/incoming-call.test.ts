import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { steerService } from "#/server/steer";
import type { LineAction } from "#/src/platform/rtc/line-protocol";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a call shows whom the phone's contacts know, and closes with the caller", async () => {
  const phone = await startPhone({ user: await createUser() });
  // Above the calls: "Show caller IDs".
  await phone.press("Allow");
  await phone.controls().line.callIn("+13055550129");
  await phone.see("Rosa Delgado");
  await expect.poll(() => phone.ringer).toMatchObject({ sound: "incoming_call", isBuzzing: true });
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.sees("Decline")).toBe(false);
  expect(phone.ringer).toMatchObject({ sound: undefined, isBuzzing: false });

  phone.ringer.isSilent = true;
  await phone.controls().line.callIn("+14155550121");
  await phone.see("Decline");
  expect(phone.ringer).toMatchObject({ sound: undefined, isBuzzing: false });
  await phone.press("Answer");
  await phone.see("Call connected");
});

test("a call rings on when its user leaves the app, and can be answered there", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.controls().line.callIn("+14155550121", "Amir Haddad");
  await expect.poll(() => phone.ringer).toMatchObject({ sound: "incoming_call", isBuzzing: true });
  phone.turnTo("background");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  expect(phone.ringer).toMatchObject({ sound: undefined, isBuzzing: false });
  phone.turnTo("active");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual([]);
  expect(phone.ringer).toMatchObject({ sound: "incoming_call", isBuzzing: true });

  phone.turnTo("background");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  await phone.pressInNotification("Answer");
  await phone.see("Call connected");
});

test("calls still come in when the app was left and opened again at once", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.see("Recents");
  await phone.reopen();
  await phone.controls().line.callIn("+14155550121", "Amir Haddad");
  await phone.press("Answer");
  await phone.see("Call connected");
});

test("a user elsewhere declines or answers in the phone's notification", async () => {
  const phone = await startPhone({ user: await createUser() });
  const ring = async () => {
    phone.turnTo("background");
    await phone.controls().line.callIn("+14155550121", "Amir Haddad");
    await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  };
  await ring();
  await phone.pressInNotification("Decline");
  await expect.poll(() => phone.notifications()).toEqual([]);
  expect(phone.sees("Decline")).toBe(false);

  await ring();
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.notifications("missed-calls")).toHaveLength(1);
  phone.turnTo("active");
  await phone.tab("Contacts");
  expect(phone.notifications("missed-calls")).toHaveLength(1);

  await ring();
  await phone.pressInNotification("Answer");
  await phone.see("Call connected");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual([]);
  await expect.poll(() => phone.notifications("call-in-progress")).toEqual(["Amir Haddad"]);
});

test("behind another app, whoever rings on is felt once the first caller has given up", async () => {
  const phone = await startPhone({ user: await createUser() });
  const { line } = phone.controls();
  phone.turnTo("background");
  await line.speed(10);
  await line.callIn("+14155550121", "Amir Haddad");
  await expect.poll(() => phone.felt()).toEqual(["Amir Haddad"]);
  await wait(1000);
  await line.callIn("+13125550107", "Lakeside Clinic");
  await expect.poll(() => phone.notifications("missed-calls")).toHaveLength(1);
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Lakeside Clinic"]);
  expect(phone.felt()).toEqual(["Amir Haddad", "Lakeside Clinic"]);
});

test("a call answered elsewhere without the microphone can still be declined", async () => {
  const phone = await startPhone({
    user: await createUser(),
    answers: { RECORD_AUDIO: "never_ask_again" },
  });
  phone.turnTo("background");
  await phone.controls().line.callIn("+14155550121", "Amir Haddad");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  await phone.pressInNotification("Answer");
  await phone.see("Allow Microphone permissions via settings to accept a call");
  // On the way to the settings the call rings on.
  phone.turnTo("background");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  phone.turnTo("active");
  await phone.press("Close");
  await phone.press("Decline");
  await expect.poll(() => phone.sees("Decline")).toBe(false);
});

test("a killed app is rung up by a push, whose buttons answer and decline", async () => {
  const user = await createUser();
  const phone = await startPhone({ user });
  const service = steerService();
  const steer = (action: LineAction) =>
    service.line(user, action).then(
      () => "done",
      () => "refused",
    );
  const ring = async () => {
    phone.kill();
    await expect.poll(() => steer({ do: "speed", factor: 1 })).toBe("refused");
    await steer({ do: "call-in", number: "+14155550121", displayName: "Amir Haddad" });
    phone.receivePush(await service.undeliveredPush(user));
    expect(phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  };
  await ring();
  await phone.pressInNotification("Answer");
  await phone.see("Call connected");
  expect(phone.notifications("incoming-calls")).toEqual([]);
  await phone.press("End call");
  await phone.press("Dismiss");

  await ring();
  await phone.pressInNotification("Decline");
  // Nobody is on the line any more.
  await expect.poll(() => steer({ do: "say", text: "Hello?" })).toBe("refused");
  expect(phone.sees("Decline")).toBe(false);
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

test("help can call back, and is answered over the screen of the ended call", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("911");
  await phone.press("Confirm and Call");
  await phone.see("Ringing...");
  await wait(2000);
  await phone.press("End call");
  await phone.see("Call Ended");
  await phone.controls().line.callIn("911");
  await phone.press("Answer");
  await phone.see("Call connected");
});
