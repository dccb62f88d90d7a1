import { afterEach, expect, test } from "vitest";
import { type Network, startNetwork } from "#/harness/network";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/features/calls/controls";
import { answered, button, phoneForEachTest, quietenLine } from "./phone";

const MAYA = "+19175550142";

const open = phoneForEachTest();
let network: Network;
afterEach(() => network.close());

async function openPhone() {
  const user = await createUser();
  network = await startNetwork(process.env.SERVICE_URL ?? "");
  const page = await open(`${network.address}/dialer`, user);
  await quietenLine(page);
  // A phone can't call for help before it has read once who its user is.
  await answered(page, "/users/me");
  return { page, say: (text: string) => steerService().line(user, { do: "say", text }) };
}

test("a call that dies without a word is back within seconds, and nothing is lost or said twice", async () => {
  const { page, say } = await openPhone();
  await page.evaluate((number) => window.__phone.calls.start(number, "dialer"), MAYA);
  await page.getByText("Call connected").first().waitFor();
  network.silence();
  await say("Are you still there?");
  await page.getByLabel("Message input").fill("Yes, I am.");
  await button(page, "Send message").click();
  await page.getByText("Yes, I am.").waitFor();
  await page.getByText("Are you still there?").first().waitFor();
  await page.getByLabel("Message completed").waitFor();
  const { calls } = await page.evaluate(() => window.__phone.calls.list());
  expect(calls[0]?.transcript.filter((line) => line === "Yes, I am.")).toHaveLength(1);

  network.cut();
  await button(page, "End call").click();
  await page.getByText("Call Ended").waitFor();
});

test("a call for help rings within seconds, though the connection had died unnoticed", async () => {
  const { page } = await openPhone();
  network.silence();
  for (const key of "911") await button(page, key).tap();
  await button(page, "Call").tap();
  await page.getByTestId("call.preflight.emergency-location.confirm").tap();
  const ringing = () => page.evaluate(() => window.__phone.calls.list().calls.map(({ state }) => state));
  await expect.poll(ringing).toEqual(["ringing"]);
});
