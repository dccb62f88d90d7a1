import { expect, test } from "vitest";
import { createUser, endSessions } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user calls, reads what is said and types an answer", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("Call connected");
  await phone.see("How are you?");
  expect(phone.texts()).not.toContain("Your Microphone is disabled");
  await phone.type("Message input", "Fine, thank you");
  await phone.press("Send message");
  await phone.see("Fine, thank you");
  await phone.press("End call");
  await phone.press("Dismiss");
});

test("what was said in a call outlives the app being killed in the middle of it", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await expect.poll(() => phone.hasWritten("How are you?")).toBe(true);
  await phone.restart();
  await phone.go("/settings/transcripts");
  await phone.press("(212) 555-0199");
  await phone.see("How are you?");
});

test("what is typed while it rings in vain is still there when the user calls again", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.controls().line.endNextUnanswered("timeout");
  await phone.dial("2125550199");
  await phone.type("Message input", "It's me");
  await phone.see("No Answer");
  await phone.press("Call again");
  await phone.see("Call connected");
  await expect.poll(phone.texts).toContain("It's me");
});

test("a text waits for its own call; who can't see the screen is told who said what, and the end", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("Call connected");
  await phone.controls().line.quiet();
  await expect.poll(() => phone.announced().join()).toContain("Call connected");
  await phone.type("Message input", "My card number is 4111");
  await phone.controls().line.callIn("+14155550121");
  await phone.press("Answer");
  await phone.see("Swap");
  expect(phone.texts()).not.toContain("My card number is 4111");
  await wait(600);
  const saidBefore = phone.announced().length;
  await phone.press("End call");
  await expect.poll(phone.texts).toContain("My card number is 4111");
  await expect.poll(() => phone.announced().slice(saidBefore)).toContain("Call details, (212) 555-0199");
  await wait(600);
  await phone.press("Send message");
  const told = "You: My card number is 4111, Message completed";
  await expect.poll(() => phone.announced().join()).toContain(told);
  expect(phone.read().join("\n")).toContain(told);
  await phone.press("End call");
  await phone.see("Call Ended");
  await expect.poll(() => phone.announced().join()).toContain("Call Ended");
  await phone.back();
  await expect.poll(() => phone.sees("Call Ended")).toBe(false);
});

test("who can't see the screen is told when one of two callers hangs up; what they go on typing isn't sent", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("Call connected");
  await phone.controls().line.quiet();
  await phone.controls().line.callIn("+14155550121");
  await phone.press("Answer");
  await phone.see("Swap");
  await phone.type("Message input", "My date of birth is");
  await phone.controls().line.hangUp();
  await expect.poll(() => phone.announced().join()).toContain("(415) 555-0121 hung up");
  await phone.see("(212) 555-0199");
  expect(phone.texts()).not.toContain("My date of birth is");
});

test("what is said while the call's options are open stands above them", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("Call connected");
  await phone.controls().line.quiet();
  await phone.press("Call options");
  await phone.see("Font size");
  await phone.controls().line.say("It is at half past nine.");
  // The options take the lower half of the screen.
  await expect.poll(() => phone.bottomOf("It is at half past nine.")).toBeLessThanOrEqual(892 / 2);
  await phone.press("Close more options");
  await phone.controls().line.say("In room 12.");
  await expect.poll(() => phone.bottomOf("In room 12.")).toBeGreaterThan(892 / 2);
});

test("a language that is refused is told in front of the call's options", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("Call connected");
  await phone.press("Call options");
  await phone.press("Call language");
  await phone.type("Search languages", "Spa");
  await phone.controls().line.rejectNext("language");
  await phone.press("Spanish (US)");
  await phone.see("Couldn't switch to Spanish (US). Please try again.");
  expect(phone.read().join("\n")).toContain("Couldn't switch to Spanish (US)");
});

test("a session that ends during a call cuts off nobody, and is left after it", async () => {
  const user = await createUser();
  const phone = await startPhone({ user });
  await phone.dial("2125550199");
  await phone.see("Call connected");
  await endSessions(user);
  await phone.turnTo("background");
  await phone.turnTo("active");
  await wait(3000);
  await phone.controls().line.say("Are you still there?");
  await phone.see("Are you still there?");
  await phone.press("End call");
  await phone.press("Dismiss");
  await phone.see("onboarding.welcome.get-started");
});
