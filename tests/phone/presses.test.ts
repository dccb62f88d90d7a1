import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import type {} from "#/src/features/calls/controls";
import { type Phone, phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

const calls = (phone: Phone) =>
  phone
    .controls()
    .calls.list()
    .calls.filter(({ state }) => state !== "ended")
    .map(({ title }) => title);

test("a second press on what calls for help hangs up nobody", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Dialer");
  for (const key of "911") await phone.press(key);
  await phone.press("Call");
  phone.stopwatch.stop();
  await phone.press("Confirm and Call");
  for (const ms of [0, 600]) {
    await phone.stopwatch.run(ms);
    await phone.pressAgain("End call");
  }
  phone.stopwatch.resume();
  await wait(1000);
  expect(calls(phone)).toEqual(["911"]);
  await phone.press("End call");
  await phone.see("Call Ended");
});

test("who was on hold isn't hung up by the finger that means the call before", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("How are you?");
  await phone.controls().line.callIn("+14155550121");
  await phone.press("Answer");
  await phone.see("(212) 555-0199 is on hold");
  await wait(600);
  phone.stopwatch.stop();
  const lift = await phone.hold("End call");
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.sees("(212) 555-0199 is on hold")).toBe(false);
  lift();
  await phone.stopwatch.run(500);
  await phone.pressAgain("End call");
  phone.stopwatch.resume();
  await wait(500);
  expect(calls(phone)).toEqual(["(212) 555-0199"]);
  await phone.press("End call");
  await phone.see("Call Ended");
});

test("a second press on Decline calls nobody in the list below, and a press a while later does", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.controls().line.callIn("+14155550121");
  phone.stopwatch.stop();
  await phone.press("Decline");
  for (const ms of [0, 300]) {
    await phone.stopwatch.run(ms);
    await phone.pressAgain("Oak Street Pharmacy");
  }
  await phone.stopwatch.run(700);
  expect(calls(phone)).toEqual([]);
  await phone.pressAgain("Oak Street Pharmacy");
  await expect.poll(() => calls(phone)).toEqual(["Oak Street Pharmacy"]);
});

test("a second press on Decline changes no tab, and of two tabs pressed quickly both are opened", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.controls().line.callIn("+14155550121");
  phone.stopwatch.stop();
  await phone.press("Decline");
  await phone.tab("Dialer", { atOnce: true });
  await phone.stopwatch.run(600);
  expect(phone.read()).toContain("Recents, heading");
  await phone.tab("Contacts", { atOnce: true });
  await phone.see("Enable contacts");
  await phone.tab("Settings", { atOnce: true });
  await phone.see("Log Out");
});
