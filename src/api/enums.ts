/** The backend's fixed sets of values, spelled as in its requests and answers. */
type ValueOf<T> = T[keyof T];

/**
 * `as const` keeps the exact texts as types; without it the type of the same name below would
 * widen to `string` and accept anything. The object serves at run time, the type at compile time.
 */
export const ContentFormat = {
  MARKDOWN: "markdown",
} as const;
export type ContentFormat = ValueOf<typeof ContentFormat>;

export const CommunicationPreference = {
  SPEAKING: "speaking",
  TYPING: "typing",
} as const;
export type CommunicationPreference = ValueOf<typeof CommunicationPreference>;

/**
 * `BOTH` is a value of its own, so a test for captions has to accept it besides `CAPTIONS`.
 */
export const ListeningPreference = {
  CAPTIONS: "captions",
  AUDIO: "audio",
  BOTH: "both",
} as const;
export type ListeningPreference = ValueOf<typeof ListeningPreference>;

/**
 * `DEMO_ACCOUNT` stands beside the hearing identities, so a user has one or the other. The
 * compliance rules ask no service consent of it.
 */
export const Identity = {
  HEARING: "hearing",
  DEAF: "deaf",
  HARD_OF_HEARING: "hard-of-hearing",
  DEMO_ACCOUNT: "demo-account",
} as const;
export type Identity = ValueOf<typeof Identity>;

export const VoiceGender = {
  MASCULINE: "masculine",
  FEMININE: "feminine",
  NEUTRAL: "neutral",
} as const;
export type VoiceGender = ValueOf<typeof VoiceGender>;

export const OnOff = {
  ON: "on",
  OFF: "off",
} as const;
export type OnOff = ValueOf<typeof OnOff>;

/**
 * Takes each value of `OnOff`, but not the reverse: "both" has to be ruled out before a value is
 * passed on as `OnOff`.
 */
export const OnOffBoth = {
  ON: "on",
  OFF: "off",
  BOTH: "both",
} as const;
export type OnOffBoth = ValueOf<typeof OnOffBoth>;

/**
 * In capitals, unlike most sets here; comparisons are case-sensitive.
 */
export const OrderByDirection = {
  ASC: "ASC",
  DESC: "DESC",
} as const;
export type OrderByDirection = ValueOf<typeof OrderByDirection>;

export const CarrierSource = {
  TWILIO_LOOKUP: "twilio-lookup",
  DEVICE: "device",
} as const;
export type CarrierSource = ValueOf<typeof CarrierSource>;

/**
 * iPads have their own value, so a comparison with `IOS` alone leaves them out.
 */
export const AppVersionPlatform = {
  IOS: "ios",
  IPADOS: "ipados",
  ANDROID: "android",
  WEB: "web",
  WINDOWS: "windows",
  MACOS: "macos",
  LINUX: "linux",
} as const;
export type AppVersionPlatform = ValueOf<typeof AppVersionPlatform>;

export const AppVersionSeverity = {
  OPTIONAL: "optional",
  RECOMMENDED: "recommended",
  MANDATORY: "mandatory",
} as const;
export type AppVersionSeverity = ValueOf<typeof AppVersionSeverity>;

/**
 * `EMPTY` is the word "EMPTY", not an empty text, so a truthiness test doesn't find it.
 */
export const PhoneTag = {
  EMERGENCY: "EMERGENCY",
  ANONYMOUS: "ANONYMOUS",
  RESTRICTED: "RESTRICTED",
  BLOCKED: "BLOCKED",
  UNAVAILABLE: "UNAVAILABLE",
  EMPTY: "EMPTY",
  UNKNOWN: "UNKNOWN",
} as const;
export type PhoneTag = ValueOf<typeof PhoneTag>;

/**
 * Outgoing has two values; a test for `INBOUND` is the shorter way to tell the directions apart.
 */
export const ChatDirection = {
  OUTBOUND_API: "outbound-api",
  OUTBOUND_DIAL: "outbound-dial",
  INBOUND: "inbound",
} as const;
export type ChatDirection = ValueOf<typeof ChatDirection>;

/**
 * Written with underscores where other sets use hyphens. The first two lead to a consent form in
 * the compliance rules; `NOT_CHARGEABLE` has none there.
 */
export const ServiceType = {
  IP_CTS: "ip_cts",
  IP_RELAY: "ip_relay",
  NOT_CHARGEABLE: "not_chargeable",
} as const;
export type ServiceType = ValueOf<typeof ServiceType>;

/**
 * `NONE` is an explicit answer and differs from a missing value.
 */
export const HearingDevicePreference = {
  HEARING_AIDS: "hearing-aids",
  COCHLEAR_IMPLANTS: "cochlear-implants",
  NONE: "none",
  BOTH: "both",
} as const;
export type HearingDevicePreference = ValueOf<typeof HearingDevicePreference>;

export const DemoAccountRelationType = {
  FRIEND_FAMILY: "friend-family",
  CLIENTS_CONSUMERS: "clients-consumers",
  SOMEONE_ELSE: "someone-else",
} as const;
export type DemoAccountRelationType = ValueOf<typeof DemoAccountRelationType>;

export const DemoAccountPractice = {
  AUDIOLOGIST: "audiologist",
  PRIMARY_CARE_PROVIDER: "primary-care-provider",
  RELAY_PROGRAM_ADMINISTRATOR: "relay-program-administrator",
  SPEECH_LANGUAGE_PATHOLOGIST: "speech-language-pathologist",
  OTHER: "other",
} as const;
export type DemoAccountPractice = ValueOf<typeof DemoAccountPractice>;

export const TranscriptionStatus = {
  IN_PROGRESS: "in-progress",
  FAILED: "failed",
  COMPLETED: "completed",
} as const;
export type TranscriptionStatus = ValueOf<typeof TranscriptionStatus>;

/**
 * Ends in "complete", where `TranscriptionStatus` has "completed"; the two can't be exchanged.
 */
export const AddressValidationStatus = {
  COMPLETE: "complete",
  FAILED: "failed",
  PENDING: "pending",
  NOOP: "noop",
} as const;
export type AddressValidationStatus = ValueOf<typeof AddressValidationStatus>;
