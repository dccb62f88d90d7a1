/*
 * Translates the answers of the registration into the body of a settings request. Small mappers
 * turn one answer each into the API's value, and `buildOnboardingSettingsPatch` merges them,
 * leaving out the key of any question without an answer. Callers test the result with
 * `hasOnboardingSettingsPatch`, so that an empty patch needn't be sent.
 */
import { CommunicationPreference, HearingDevicePreference, Identity, VoiceGender } from "#/src/api/enums";
import type { AccountType, HearingDevice, OnboardingContext, RelayVoice } from "../machine/types";

/** The user's settings that hold the answers of the registration. */
interface OnboardingSettingsPatch {
  identity?: Identity;
  communication_preference?: CommunicationPreference;
  hearing_device_preference?: HearingDevicePreference;
  voice_gender?: VoiceGender;
}

export type OnboardingAnswers = Pick<
  OnboardingContext,
  "accountType" | "communicationPreference" | "hearingDevice" | "voice"
>;

/**
 * Typed as a full `Record`, so a new answer in `HearingDevice` doesn't compile until it is mapped
 * here.
 */
const HEARING_DEVICES: Record<HearingDevice, HearingDevicePreference> = {
  hearingAids: HearingDevicePreference.HEARING_AIDS,
  cochlearImplants: HearingDevicePreference.COCHLEAR_IMPLANTS,
  both: HearingDevicePreference.BOTH,
  none: HearingDevicePreference.NONE,
};

const VOICES: Record<RelayVoice, VoiceGender> = {
  masculine: VoiceGender.MASCULINE,
  neutral: VoiceGender.NEUTRAL,
  feminine: VoiceGender.FEMININE,
};

/**
 * Takes any string, and everything other than "typing" counts as speaking.
 */
export const getCommunicationPreferenceSetting = (choice: string): CommunicationPreference =>
  choice === "typing" ? CommunicationPreference.TYPING : CommunicationPreference.SPEAKING;

export const getHearingDevicePreferenceSetting = (choice: HearingDevice): HearingDevicePreference =>
  HEARING_DEVICES[choice];

export const getVoiceGenderSetting = (choice: RelayVoice): VoiceGender => VOICES[choice];

/**
 * For null and for "testingForSomeoneElse" there is no `identity` key at all, so the patch leaves
 * that setting alone.
 */
export const getAccountTypeSettingsPatch = (choice: AccountType | null): OnboardingSettingsPatch =>
  choice === "myself" ? { identity: Identity.DEAF } : {};

/**
 * Counts keys and not values: a key that holds undefined would count too. The builder below adds a
 * key only together with a value.
 */
export const hasOnboardingSettingsPatch = (patch: OnboardingSettingsPatch): boolean =>
  Object.keys(patch).length > 0;

export function buildOnboardingSettingsPatch({
  accountType,
  communicationPreference,
  hearingDevice,
  voice,
}: OnboardingAnswers): OnboardingSettingsPatch {
  // Spreading null or false adds nothing, which is how unanswered questions drop out. With
  // "speaking" and no voice, the result has the preference and a neutral voice; with "speaking"
  // and "feminine", the last spread is skipped and feminine stays.
  return {
    ...getAccountTypeSettingsPatch(accountType),
    ...(communicationPreference && {
      communication_preference: getCommunicationPreferenceSetting(communicationPreference),
    }),
    ...(hearingDevice && { hearing_device_preference: getHearingDevicePreferenceSetting(hearingDevice) }),
    ...(voice && { voice_gender: getVoiceGenderSetting(voice) }),
    // A user who speaks on calls doesn't choose a relay voice, as none is heard.
    ...(!voice && communicationPreference === "speaking" && { voice_gender: VoiceGender.NEUTRAL }),
  };
}
