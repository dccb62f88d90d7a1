import { type NoInput, operation } from "./operation";
import { serializeForm } from "./request-body";
import type * as T from "./types";

type Body<B> = { body: B };
type WithId = { path: { id: string } };

const OPEN = { security: [] };
const BASIC = { security: [{ scheme: "basic", type: "http" }] } as const;

export const healthCheck = operation("get", "/health", OPEN);
export const getUser = operation<T.User>("get", "/users/me");
export const patchUser = operation<unknown, Body<T.PatchUserBody>>("patch", "/users/me");
export const patchUserLocation = operation<unknown, Body<T.UserLocationBody>>("patch", "/users/location");
export const deleteAccount = operation<unknown, Body<T.DeleteAccountBody>>("delete", "/users/account");
export const migrateRtc = operation<unknown, Body<unknown>>("post", "/rtc/migrate");
export const getVoipToken = operation("get", "/auth/voip/token");
export const authVerifyUser = operation<unknown, { path: { method: string } } & Body<unknown>>(
  "post",
  "/auth/{method}/verify",
);
export const authRegister = operation<unknown, Body<unknown>>("post", "/auth/register");
export const migrateFirebaseUser = operation<unknown, Body<unknown>>("post", "/auth/firebase/migrate");
export const generateIntercomJwt = operation("get", "/auth/intercom/jwt");
export const uploadUserContacts = operation<unknown, Body<unknown>>("put", "/contacts");
export const getAppUsersContacts = operation("get", "/contacts/app-users");
export const patchFavoriteStatus = operation<unknown, Body<unknown>>(
  "patch",
  "/contacts/phone-numbers/favorite",
);
export const getSettings = operation<T.UserSettings>("get", "/settings");
export const patchSettings = operation<T.UserSettings, Body<T.PatchSettingsBody>>("patch", "/settings");
export const deleteVoicemails = operation("delete", "/voicemails");
export const voicemailsList = operation<T.VoicemailsPage, { query?: { next_page_token?: string } }>(
  "get",
  "/voicemails",
);
export const patchVoicemail = operation<unknown, Body<T.PatchVoicemailBody>>("patch", "/voicemails");
export const deleteVoicemailGreeting = operation("delete", "/voicemails/greeting/recording");
export const getVoicemailGreeting = operation("get", "/voicemails/greeting/recording");
export const uploadVoicemailGreeting = operation<unknown, Body<unknown>>(
  "post",
  "/voicemails/greeting/recording",
  { bodySerializer: serializeForm, headers: { "Content-Type": null } },
);
export const getVoicemailRecording = operation<T.VoicemailRecording, WithId>(
  "get",
  "/voicemails/recording/{id}",
);
export const getVoicemailTranscription = operation<T.VoicemailTranscription, WithId>(
  "get",
  "/voicemails/transcription/{id}",
);
export const voicemailsDetailDelete = operation<unknown, WithId>("delete", "/voicemails/{id}");
export const getVoicemail = operation<T.Voicemail, WithId>("get", "/voicemails/{id}");
export const upsertDevice = operation<unknown, Body<T.DeviceBody>>("put", "/devices");
export const patchDevice = operation<unknown, WithId & Body<{ sign_out: true }>>("patch", "/devices/{id}");
export const devicesIsBlocked = operation<
  { blocked: boolean },
  WithId & { query: { build_number: string | number; build_version: string } }
>("get", "/devices/{id}/blocked", OPEN);
export const getInstalledMonitoredApps = operation("get", "/devices/installed-monitored-apps");
export const updateMonitoredApps = operation<unknown, Body<unknown>>("put", "/devices/monitored-apps");
export const numberAcquire = operation<T.AcquiredNumber, { body?: NoInput }>("post", "/numbers/acquire");
export const postConnectedCall = operation<unknown, Body<unknown>>("post", "/calls/connected");
export const callSoftDelete = operation<unknown, WithId>("delete", "/calls/{id}");
export const getCall = operation<T.CallRecord, WithId>("get", "/calls/{id}");
export const patchCall = operation<unknown, WithId & Body<T.PatchCallBody>>("patch", "/calls/{id}");
export const addParticipantToActiveCall = operation<unknown, Body<unknown>>("post", "/calls/participants");
export const softDeleteUserCalls = operation<unknown, Partial<Body<T.DeleteCallsBody>>>(
  "delete",
  "/calls/bulk",
);
export const getRecentCalls = operation<T.RecentCallGroup[]>("get", "/calls/recent");
export const verifyCallForwarding = operation("post", "/calls/verify-forwarding");
export const addUserToWaitList = operation<unknown, Body<T.WaitListBody>>("post", "/waitlist/users", OPEN);
export const getAddress = operation<T.UserAddress>("get", "/user/address");
export const emergencyAddressUpsert = operation<unknown, Body<T.EmergencyAddressBody>>(
  "put",
  "/user/address",
);
export const emergencyAddressCallbackGet = operation("get", "/e911/callback", BASIC);
export const blockedNumberDelete = operation<unknown, Body<T.BlockedNumbersBody>>(
  "delete",
  "/blocked-numbers",
);
export const blockedNumberList = operation<T.BlockedNumbers>("get", "/blocked-numbers");
export const blockedNumberPost = operation<unknown, Body<T.BlockedNumbersBody>>("post", "/blocked-numbers");
export const submitComplianceConsent = operation<unknown, Body<T.ComplianceConsentBody>>(
  "post",
  "/compliance/consent",
);
export const getPortingRequest = operation<T.PortingRequest>("get", "/compliance/porting/consent");
export const submitPortingRequest = operation<unknown, Body<T.PortingRequestBody>>(
  "post",
  "/compliance/porting/consent",
);
export const getPortingFormDetails = operation<unknown, { path: { request_id: string } }>(
  "get",
  "/porting/form/{request_id}",
);
export const getComplianceConsents = operation<T.ComplianceConsents>("get", "/compliance/consents");
export const getComplianceForms = operation<T.ComplianceForms>("get", "/compliance/forms");
export const complianceConsentEmailCopy = operation<unknown, Body<T.ConsentEmailCopyBody>>(
  "post",
  "/compliance/consent/send/email",
);
export const complianceConsentPaperCopy = operation<unknown, Body<T.ConsentPaperCopyBody>>(
  "post",
  "/compliance/consent/send/paper",
);
export const patchDeviceMobileCarrier = operation<unknown, Body<T.DeviceMobileCarrierBody>>(
  "patch",
  "/mobile-carriers/device",
);
export const patchUserMobileCarrier = operation<unknown, Body<T.UserMobileCarrierBody>>(
  "patch",
  "/mobile-carriers/user",
);
export const proxyCmsGraphQl = operation<unknown, Body<unknown>>("post", "/content/proxy/graphql");
export const getCmsServiceProviders = operation<{ service_providers: T.ServiceProvider[] }>(
  "get",
  "/content/service-providers",
);
export const versionCheck = operation("get", "/version/check", OPEN);
export const exchangeLegacyToken = operation("post", "/auth/migrate-legacy-token");
export const migrateDeviceToken = operation<{ token: string }, Body<T.MigrateDeviceTokenBody>>(
  "post",
  "/auth/migrate-provider",
  OPEN,
);
