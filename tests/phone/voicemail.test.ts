import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

test("a user reads a voicemail, hears it by the ear and aloud, and deletes it", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.tab("Voicemail");
  await phone.press("(312) 555-0107");
  await phone.see("transcription::text");
  await expect.poll(() => phone.announced().join()).toContain("Hello, this is Lakeside Clinic");
  await phone.press("Play voicemail");
  await phone.see("Pause voicemail");
  await phone.see("Playback position, 0:02 of 0:12");
  expect(phone.handedOver().at(-1)).toBe("audio:earpiece");
  await phone.press("Switch to speaker");
  await expect.poll(() => phone.handedOver().at(-1)).toBe("audio:loudspeaker");
  // At its end it goes back to the start.
  await phone.see("Play voicemail");
  await phone.see("Playback position, 0:00 of 0:12");
  await phone.press("Delete voicemail");
  await phone.press("Delete");
  await phone.see("voicemail-list");
  expect(phone.sees("(312) 555-0107")).toBe(false);
});
