import { expect, test } from "vitest";
import { createUser } from "../journeys/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user answers a call", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.see("Lakeside Clinic");
  await phone.controls().line.callIn("+14155550121");
  await expect.poll(() => phone.dialogs().length).toBe(1);
  phone.pressInDialog("Answer");
  await phone.see("Call connected");
});
