import { Hono } from "hono";
import { z } from "zod";
import { CommunicationPreference, HearingDevicePreference, Identity, VoiceGender } from "#/src/api/enums";
import type { PatchSettingsBody } from "#/src/api/types";
import { DEVICE_HEADER } from "../auth";
import { findProfile, settingsOf, updateProfile } from "../profiles";
import { Refusal, readBody } from "../refusal";
import type { Service, SignedIn } from "./context";

/** A field that is missing here would be dropped without a word. */
const settingsBody = z
  .object({
    communication_preference: z.enum(CommunicationPreference),
    hearing_device_preference: z.enum(HearingDevicePreference),
    identity: z.enum(Identity),
    voice_gender: z.enum(VoiceGender),
    used_ip_relay: z.enum(["yes", "no", "not-sure"]),
    tts_language: z.string().min(2).max(35),
    stt_language: z.string().min(2).max(35),
    text_to_speech: z.string().min(2).max(35),
    speech_to_text: z.string().min(2).max(35),
    send_msg_on_return: z.boolean(),
    show_profanities: z.boolean(),
    block_spam_calls: z.boolean(),
    transcribe_quendo_side: z.boolean(),
    verified_caller_id_enabled: z.boolean(),
    call_forwarding_enabled: z.boolean().nullable(),
    personal_dictionary: z.array(z.string()),
    voicemail_greeting: z.string(),
  } satisfies Record<keyof Omit<PatchSettingsBody, "call_forwarding_ended_at">, z.ZodType>)
  .partial();

/** The languages are sent under other names than they are read back with. */
function toStored({ tts_language: voice, stt_language: captions, ...rest }: z.output<typeof settingsBody>) {
  return {
    ...rest,
    ...(voice !== undefined && { text_to_speech: voice }),
    ...(captions !== undefined && { speech_to_text: captions }),
  };
}

/** Settings that are repeated in the user's record, or that change it. */
const IN_USER = ["communication_preference", "hearing_device_preference", "identity", "voice_gender"];

export function changeSettings(
  { db, heartbeat }: Service,
  profileId: string,
  changes: object,
  device?: string,
) {
  const profile = findProfile(db, profileId);
  if (!profile) throw new Refusal(404, "user_not_found_error");
  const before = settingsOf(profile);
  const settings = { ...before, ...changes };
  if (before.call_forwarding_enabled && settings.call_forwarding_enabled === false) {
    settings.call_forwarding_ended_at = new Date().toISOString();
  }
  updateProfile(db, profileId, { settings: JSON.stringify(settings) });
  heartbeat.send(profileId, "user.settings_update", {}, device);
  if (IN_USER.some((name) => name in changes)) heartbeat.send(profileId, "user.profile_update");
  return settings;
}

export function settings(service: Service) {
  return new Hono<SignedIn>()
    .get("/settings", (c) => c.json(settingsOf(c.var.profile)))
    .patch("/settings", async (c) => {
      const changes = toStored(await readBody(c, settingsBody));
      return c.json(changeSettings(service, c.var.profile.id, changes, c.req.header(DEVICE_HEADER)));
    });
}
