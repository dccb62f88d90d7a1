import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

const HISTORY = "/settings/transcripts?mode=live-only&tab=live";
const SAID = "The soup is ready. Come and sit down.";

test("the phone's recogniser is read aloud in letters, and what it heard outlives the app", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.see("Lakeside Clinic");
  await phone.go("/live-transcribe");
  await phone.press("Start transcription");
  // The recogniser ends after each sentence, and the app has to start it again.
  await phone.see(SAID);
  expect(phone.sees("Pause transcription")).toBe(true);
  await expect.poll(() => phone.announced().join()).toContain("Come and sit down.");

  // A link leads back to the open tabs, and live transcribe doesn't go on listening below them.
  phone.openLink(`mavu:/${HISTORY}`);
  await phone.see("Live Transcript");
  await phone.back();
  await phone.see("Appearance");
  await phone.back();
  expect(phone.sees("Pause transcription") || phone.sees("Start transcription")).toBe(false);

  await expect.poll(() => phone.hasWritten("Come and sit down.")).toBe(true);
  await phone.restart();
  await phone.see("Lakeside Clinic");
  await phone.go(HISTORY);
  await phone.press("Live Transcript");
  await phone.see("Come and sit down.");
});
