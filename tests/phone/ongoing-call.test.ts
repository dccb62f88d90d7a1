import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

/** The far end speaks, which the service refuses where the phone can't be reached. */
const say = (user: string, text: string) => steerService().line(user, { do: "say", text });

test.each([
  ["lets a call's timers run", false],
  ["stops all timers", true],
])(
  "a call outlives a change of networks behind another app, on an Android that %s",
  async (_, stopsFrames) => {
    const user = await createUser();
    const phone = await startPhone({ user, stopsFrames });
    await phone.press("Allow");
    await phone.controls().line.callIn("+14155550121", "Amir Haddad");
    await phone.press("Answer");
    await phone.see("Call connected");
    await expect.poll(() => phone.notifications("call-in-progress")).toEqual(["Amir Haddad"]);
    expect(phone.isKeptOn()).toBe(true);
    await wait(1000);

    phone.turnTo("background");
    phone.changeNetwork();
    // Longer than the service waits for a phone that is out of reach.
    await wait(17_000);
    await say(user, "Are you still there?");
    phone.turnTo("active");
    await phone.see("Are you still there?");

    phone.turnTo("background");
    await phone.pressInNotification("End call");
    await expect.poll(() => phone.notifications("call-in-progress")).toEqual([]);
    phone.turnTo("active");
    await phone.press("Dismiss");
  },
);

test("a call that begins behind another app, where Android allows no service, gets its notice on the return", async () => {
  const phone = await startPhone({ user: await createUser() });
  phone.turnTo("background");
  await phone.controls().line.callIn("+14155550121", "Amir Haddad");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Amir Haddad"]);
  await phone.controls().line.answer();
  await expect.poll(() => phone.notifications()).toEqual([]);
  phone.turnTo("active");
  await phone.see("Call connected");
  await expect.poll(() => phone.notifications("call-in-progress")).toEqual(["Amir Haddad"]);
});

test("behind another app, the notice names whoever is left when one of two callers hangs up", async () => {
  const phone = await startPhone({ user: await createUser() });
  for (const [number, name] of [
    ["+14155550121", "Amir Haddad"],
    ["+13125550107", "Lakeside Clinic"],
  ] as const) {
    await phone.controls().line.callIn(number, name);
    await phone.press("Answer");
    await expect.poll(() => phone.notifications("call-in-progress")).toEqual([name]);
  }
  phone.turnTo("background");
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.notifications("call-in-progress")).toEqual(["Amir Haddad"]);
});

test("a call that a link began outlives the app's screens: larger letters draw them anew, a swipe takes them away", async () => {
  const user = await createUser();
  const phone = await startPhone({ user, link: "mavu://call?number=%2B12125550199" });
  await phone.press("Call");
  await phone.see("Call connected");
  await phone.controls().line.quiet();
  await phone.recreate();
  await wait(1000);
  await say(user, "Can you read it now?");
  await phone.see("Can you read it now?");
  expect(phone.sees("Call (212) 555-0199?")).toBe(false);
  expect(phone.notifications("call-in-progress")).toEqual(["(212) 555-0199"]);

  phone.swipeAway();
  await say(user, "Are you still there?");
  await wait(2000);
  expect(phone.isKeptOn()).toBe(false);
  await phone.recreate();
  await expect.poll(phone.isKeptOn).toBe(true);

  phone.swipeAway();
  await phone.pressInNotification("End call");
  await expect.poll(() => phone.notifications("call-in-progress")).toEqual([]);
  await phone.recreate();
  await phone.see("Are you still there?");
});

test("a second caller rings though the app was swiped away, and is declined or answered there", async () => {
  const phone = await startPhone({ user: await createUser() });
  // Above the calls: "Show caller IDs".
  await phone.press("Allow");
  await phone.controls().line.callIn("+14155550121", "Amir Haddad");
  await phone.press("Answer");
  await phone.see("Call connected");
  phone.swipeAway();
  const ring = async () => {
    await phone.controls().line.callIn("+13055550129");
    await expect.poll(() => phone.notifications("incoming-calls")).toEqual(["Rosa Delgado"]);
  };
  await ring();
  await phone.pressInNotification("Decline");
  await expect.poll(() => phone.notifications()).toEqual(["Amir Haddad"]);

  await ring();
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual([]);

  await ring();
  await phone.pressInNotification("Answer");
  await phone.recreate();
  await phone.see("Swap");
  await expect.poll(() => phone.notifications("incoming-calls")).toEqual([]);
  await expect.poll(() => phone.notifications("call-in-progress")).toEqual(["Rosa Delgado"]);
});
