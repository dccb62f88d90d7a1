import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { type Phone, phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

/** What can't be told apart, or is said twice in a row. */
function findBarriers(phone: Phone): string[] {
  const lines = phone.read();
  const textOf = (line = "") => line.replace(/, (heading|link|button|switch.*)$/, "");
  const isBarrier = (line: string, index: number) =>
    /^\(nothing\)|\bbusy\b/.test(line) || textOf(line) === textOf(lines[index - 1]);
  return lines.length > 0 ? lines.filter(isBarrier) : ["an empty screen"];
}

test("a screen reader leads through a call and to a setting", async () => {
  const phone = await startPhone({ user: await createUser() });
  expect(phone.read()).toContain("Recents, heading");
  expect(findBarriers(phone)).toEqual([]);

  await phone.tab("Dialer");
  for (const key of "2125550199") await phone.press(key);
  expect(phone.read()).toContain("(212) 555-0199, field");
  await phone.press("Call");
  await phone.see("How are you?");
  expect(phone.read()).toEqual(expect.arrayContaining(["End call, button", "Message input, field"]));
  // An announced text stays on the screen for a moment.
  await expect.poll(() => findBarriers(phone)).toEqual([]);
  await phone.type("Message input", "Good evening");
  await phone.press("Send message");
  await phone.press("Call options");
  await phone.see("Enable captions");
  expect(findBarriers(phone)).toEqual([]);
  await phone.press("Close more options");
  await phone.controls().line.hangUp();
  await phone.see("Call Ended");
  expect(phone.announced()).toContain("Ringing...");
  expect(phone.read()).toContainEqual(expect.stringMatching(/^You: Good evening/));
  expect(findBarriers(phone)).toEqual([]);
  await phone.press("Dismiss");

  await phone.go("/settings/call-preferences");
  expect(phone.read()).toEqual(
    expect.arrayContaining(["Call Preferences, heading", "Hide bad language, switch, off"]),
  );
  expect(findBarriers(phone)).toEqual([]);

  await phone.back();
  await phone.press("Log Out");
  await phone.see("Are you sure you want to log out?");
  expect(phone.read()).toEqual([
    "Log Out, heading",
    "Are you sure you want to log out?",
    "Cancel, button",
    "Log Out, button",
  ]);
});

test("a screen reader finds what was said in the room once, and each setting of it", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.go("/live-transcribe");
  await phone.press("Start transcription");
  await phone.see("Come and sit down.");
  await phone.press("Pause transcription");
  const countSaid = () => phone.read().filter((line) => line.includes("Come and sit down.")).length;
  await expect.poll(countSaid).toBe(1);
  await phone.go("/live-transcribe/settings");
  await phone.see("Style Settings");
  expect(findBarriers(phone)).toEqual([]);
});

test("who knew the app by its former name can read the news, and close it", async () => {
  const phone = await startPhone({
    user: await createUser(),
    stored: { "mmkv.default": { NAVIGATION_STATE: "{}" } },
  });
  await phone.see("Quendo is now Mavu");
  expect(phone.read()).toEqual(
    expect.arrayContaining(["Quendo is now Mavu, heading", "Continue, button", "Learn more, button"]),
  );
  await phone.press("Continue");
  expect(phone.read()).toContain("Recents, heading");
});

test("a button that was at work in vain still has its name", async () => {
  const denied = { ACCESS_FINE_LOCATION: "denied", ACCESS_COARSE_LOCATION: "denied" } as const;
  const phone = await startPhone({ user: await createUser(), answers: denied });
  await phone.dial("911");
  await phone.press("Use my current location");
  await phone.see("call.preflight.emergency-location.current-location-error");
  expect(phone.read()).toContain("Use my current location, button");
});
