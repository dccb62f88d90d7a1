import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

/** Minutes since midnight, of the newest call that came today. */
function newestTime(texts: string[]): number {
  const [, hour, minute, half] =
    texts.map((text) => /^(\d+):(\d+)\s([AP]M)$/.exec(text)).find((time) => time !== null) ?? [];
  return (Number(hour) % 12) * 60 + Number(minute) + (half === "PM" ? 720 : 0);
}

test("an app that was left open tells times by the phone's clock: after a flight, and of 24 hours", async () => {
  const phone = await startPhone({ user: await createUser() });
  const now = new Date();
  await phone.controls().line.callIn("+14155550121", "Amir Haddad");
  await phone.see("Decline");
  await phone.controls().line.hangUp();
  const minutes = now.getHours() * 60 + now.getMinutes();
  await expect.poll(() => newestTime(phone.texts())).toBeGreaterThanOrEqual(minutes);
  const atHome = newestTime(phone.texts());

  phone.turnTo("background");
  phone.setClock({ timeZone: "Asia/Kolkata" });
  phone.turnTo("active");
  const later = 330 + now.getTimezoneOffset();
  await expect.poll(() => newestTime(phone.texts())).toBe((atHome + later + 1440) % 1440);

  phone.turnTo("background");
  phone.setClock({ uses24hourClock: true });
  phone.turnTo("active");
  await expect.poll(() => phone.texts().some((text) => /^\d\d:\d\d$/.test(text))).toBe(true);
});
