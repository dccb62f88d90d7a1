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
