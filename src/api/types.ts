import type {
  ChatDirection,
  CommunicationPreference,
  HearingDevicePreference,
  Identity,
  PhoneTag,
  ServiceType,
  TranscriptionStatus,
  VoiceGender,
} from "./enums";

export interface UserAddress {
  formatted_address: string;
  house_number: string;
  street_name: string;
  apt?: string;
  city: string;
  state: string;
  zip_code: string;
  country: string;
  latitude: number;
  longitude: number;
}

export interface CarrierInfo {
  id: string;
  display_name: string;
  /** "user" marks the carrier that the user chose. */
  source: string;
  allows_voip: boolean;
  mobile_country_code: string;
  mobile_network_code: string;
  type: string;
}

export interface User {
  id: string;
  name: string;
  first_name: string;
  last_name: string;
  email: string;
  is_email_valid: boolean;
  is_name_valid: boolean;
  service_type: ServiceType;
  country_code: string | null;
  /** With or without a leading "+". */
  calling_code: string;
  /** The service's number in E.164; empty before one is assigned, and it contains "revoked-number" once revoked. */
  quendo_number?: string;
  personal_number: string;
  /** "YYYY-MM-DD"; "0001-01-01" means not given. */
  date_of_birth: string;
  /** Blank when not given, else a mask: the digits never stay on the device. */
  ssn?: string;
  address: UserAddress | null;
  carriers_info: CarrierInfo[];
  required_consents?: string[];
  signed_consent?: unknown;
  settings: {
    identity: Identity;
    phone_number_labels: { regular: string; quendo: string };
    communication_preference: CommunicationPreference;
    hearing_device_preference: HearingDevicePreference;
    voice_gender: VoiceGender;
  };
  stats: { calls_count: number };
  suspended: boolean;
  suspension_reason: string;
  bypass_block: boolean;
}

/** Any subset; each screen sends the few fields that it changes. */
export interface PatchUserBody {
  name?: string;
  email?: string;
  country_code?: string;
  /** "YYYY-MM-DD" */
  dob?: string;
  /** The last four digits. */
  ssn?: string;
  campaign_name?: string;
  campaign_medium?: string;
  campaign_source?: string;
  user_reported_medium?: string;
}

export interface DeleteAccountBody {
  feedback: string;
  other_feedback: string;
}

export interface UserLocationBody {
  latitude: number;
  longitude: number;
}

export interface EmergencyAddressBody {
  formatted_address: string;
  apt: string;
  city: string;
  country: string;
  zip_code: string;
  region: string;
  state: string;
  street_name: string;
  street_number: string;
  latitude: number;
  longitude: number;
}

/** Fields may be missing; each reader knows what an absent one means. */
export interface UserSettings {
  communication_preference?: CommunicationPreference;
  /** Tag of the call language. */
  speech_to_text?: string;
  text_to_speech?: string;
  voice_gender?: VoiceGender;
  send_msg_on_return?: boolean;
  show_profanities?: boolean;
  block_spam_calls?: boolean;
  transcribe_quendo_side?: boolean;
  personal_dictionary?: string[];
  call_forwarding_enabled?: boolean | null;
  call_forwarding_ended_at?: string | null;
  verified_caller_id_enabled?: boolean;
  /** "yes", "no" or "not-sure". */
  used_ip_relay?: string;
  voicemail_greeting?: string;
  hearing_device_preference?: HearingDevicePreference;
  identity?: Identity;
}

/** The language is sent under these two names, and answered as `text_to_speech` and `speech_to_text`. */
export type PatchSettingsBody = Partial<UserSettings> & { tts_language?: string; stt_language?: string };

export interface RecentCall {
  call_sid: string;
  direction: ChatDirection;
  start_time: string;
  /** Seconds. */
  duration: number;
  /** Seconds after the call was answered. */
  accepted_duration?: number | null;
  missed_call?: boolean | null;
  spam: boolean;
  valid_forwarding: boolean;
  other_side_city?: string | null;
  other_side_state?: string | null;
  other_side_country?: string | null;
}

export interface RecentCallGroup {
  phone_number: string;
  phone_tag?: PhoneTag;
  /** The first call stands for the group. */
  calls: RecentCall[];
}

/** One call, with the service type that the backend suggests after it. */
export interface CallRecord {
  usage_service_type_mismatch: ServiceType | null;
  call_service_type_mismatch: ServiceType | null;
}

export interface PatchCallBody {
  /** One to five stars. */
  vote: number;
  feedback?: string;
}

export interface DeleteCallsBody {
  call_sids: string[];
}

type VoicemailRating = "good" | "bad";

export interface Voicemail {
  id: string;
  from: string;
  created_at: string;
  /** Seconds. */
  duration: number;
  read?: boolean;
  /** Empty when there is no recording. */
  recording_id: string;
  rating?: VoicemailRating | "";
}

export interface VoicemailsPage {
  data: Voicemail[];
  next_page_token?: string;
}

export interface PatchVoicemailBody {
  id: string;
  read?: boolean;
  rating?: VoicemailRating;
}

export interface VoicemailRecording {
  recording_url: string;
}

export interface VoicemailTranscription {
  transcription_status: TranscriptionStatus;
  transcription_text: string;
}

export interface BlockedNumbers {
  /** Keyed by the numbers in E.164. */
  blocked_numbers: Record<string, Record<string, never>>;
}

export interface BlockedNumbersBody {
  blocked_numbers?: string[];
}

export interface AcquiredNumber {
  quendo_number?: string;
}

export interface WaitListBody {
  name: string;
  email: string;
  country_code: string;
  phone_number: string;
}

export type FormId = string | number;

export interface ComplianceForms {
  forms: { id: FormId; name: string }[];
}

export interface ComplianceConsent {
  form_id: FormId;
  withdrew?: boolean;
  signature_name?: string | null;
  created_at: string;
}

export interface ComplianceConsents {
  consents?: ComplianceConsent[] | null;
}

export interface ComplianceConsentBody {
  form_id: FormId;
  signature_name?: string;
  accepted_at?: string;
  withdrew?: boolean;
}

export interface PortingRequest {
  provider?: string | null;
  phone_number?: string | null;
}

export interface PortingRequestBody {
  form_id: FormId;
  provider: string;
  phone_number: string;
}

export interface ConsentEmailCopyBody {
  email: string;
  form_id: FormId;
}

export interface ConsentPaperCopyBody {
  form_id: FormId;
  mail_to: string;
  notes?: string;
  address: Partial<UserAddress>;
}

/** Each day's list holds "all day", "closed" or ranges such as "09:00-17:00". */
export interface ServiceProviderHours {
  /** "local" for the device's own, else an IANA id. */
  timezone: string;
  monday?: string[];
  tuesday?: string[];
  wednesday?: string[];
  thursday?: string[];
  friday?: string[];
  saturday?: string[];
  sunday?: string[];
}

export interface ServiceProviderLinks {
  websites: string[];
  instagram?: string;
  twitter?: string;
  facebook?: string;
}

export interface ServiceProviderPhoneNumber {
  number: string;
  location?: string;
  name?: string;
}

export interface ServiceProvider {
  id: string;
  name: string;
  categories: string[];
  /** The first is the primary number. */
  phone_numbers: ServiceProviderPhoneNumber[];
  logo?: { url?: string };
  logo_background_color?: string;
  hours?: ServiceProviderHours;
  links?: ServiceProviderLinks;
  description?: string;
}

export interface DeviceBody {
  device_uid: string;
  /** The model's id. */
  device_id: string;
  name: string;
  system: "android";
  os_version: string;
  app_version: string;
  app_build_number: number;
  manufacturer: string;
  is_emulator: boolean;
  bundle_id: string;
  bundle_update_id: unknown;
  env: string;
  mac_address: string;
  total_disk_capacity: number;
  free_disk_storage: number;
  active: boolean;
  permissions: Record<string, string>;
  apns_token: string;
  fcm_token: string;
  apns_voip_token: string;
}

/** What the phone doesn't know is sent as an empty text. */
export interface DeviceMobileCarrierBody {
  carrier_display_name: string;
  iso_country_code: string;
  state: "valid" | "blocked-country" | "no-sim";
  mobile_country_code: string;
  mobile_network_code: string;
}

export interface UserMobileCarrierBody {
  carrier_display_name: string;
  carrier_name: string;
}

export interface MigrateDeviceTokenBody {
  device_token: string;
  token_type: "fcm";
}
