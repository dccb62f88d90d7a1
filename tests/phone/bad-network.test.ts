import { afterEach, beforeEach, expect, test } from "vitest";
import { type Network, startNetwork } from "#/harness/network";
import { CODE, createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();
const { SERVICE_URL = "" } = process.env;
/** In seconds. A request to which no answer comes fails only later. */
const WITHOUT_ANSWER = 25;
let network: Network;
beforeEach(async () => {
  network = await startNetwork(SERVICE_URL);
});
afterEach(() => {
  process.env.SERVICE_URL = SERVICE_URL;
  network.close();
});

test("a call whose connection dies without a word goes on within seconds, also behind other apps", async () => {
  const user = await createUser();
  const say = (text: string) => steerService(SERVICE_URL).line(user, { do: "say", text });
  process.env.SERVICE_URL = network.address;
  const phone = await startPhone({ user });
  await phone.press("Allow");
  await phone.controls().line.quiet();
  await phone.controls().line.callIn("+14155550121");
  await phone.press("Answer");
  await phone.see("Call connected");

  network.silence();
  await say("Are you still there?");
  await phone.type("Message input", "Yes, I am.");
  await phone.press("Send message");
  await phone.see("Yes, I am.");
  await phone.see("Are you still there?");
  await phone.see("Message completed");

  phone.turnTo("background");
  network.silence("phone");
  await say("I'll wait.");
  phone.turnTo("active");
  await phone.see("I'll wait.");
  expect(phone.texts().filter((text) => text === "Yes, I am.")).toHaveLength(1);
});

test("a message sent without a network outlives the app being killed", async () => {
  process.env.SERVICE_URL = network.address;
  const phone = await startPhone({ user: await createUser() });
  await phone.dial("2125550199");
  await phone.see("How are you?");
  network.cut();
  await phone.type("Message input", "It's me");
  await phone.press("Send message");
  await expect.poll(() => phone.hasWritten("It's me")).toBe(true);
  phone.kill();
  network.mend();
  await phone.restart();
  await phone.go("/settings/transcripts");
  await phone.press("(212) 555-0199");
  await phone.see("It's me");
});

test("a lost answer doesn't cost the first call on a new phone", async () => {
  const user = await createUser();
  process.env.SERVICE_URL = network.address;
  network.loseAnswerTo("GET /api/v1/users/me ");
  const phone = await startPhone({ user });
  await phone.dial("2125550199");
  await phone.see("Call connected", WITHOUT_ANSWER);
});

test("a registration goes on where it was left, though the network never answers", async () => {
  process.env.SERVICE_URL = network.address;
  const phone = await startPhone();
  await phone.press("onboarding.welcome.get-started");
  await phone.type("onboarding.phone.input-text", `312555${String(Math.random()).slice(2, 6)}`);
  await phone.press("onboarding.phone.continue");
  await phone.type("onboarding.otp.input-input", CODE);
  await phone.type("onboarding.name-capture.input", "Ada Bell");
  await phone.press("onboarding.name-capture.continue");
  await phone.see("onboarding.email.input");

  phone.kill();
  network.slow(600_000);
  await phone.restart();
  await phone.press("Continue where you left off", { seconds: WITHOUT_ANSWER });
  await phone.see("onboarding.email.input");
});
