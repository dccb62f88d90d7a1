import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { VoiceGender } from "#/src/api/enums";

/** The voices that speak what the user types, in the order in which they are offered. */
export const VOICE_TONES: readonly { value: VoiceGender; label: MessageDescriptor }[] = [
  { value: VoiceGender.FEMININE, label: msg`Female Voice` },
  { value: VoiceGender.MASCULINE, label: msg`Male Voice` },
  { value: VoiceGender.NEUTRAL, label: msg`Neutral Voice` },
];
