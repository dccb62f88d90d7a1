import type { AddressCandidate } from "#/src/features/address";
import type { NativePermissionStatus } from "#/src/platform/permissions";

export type AccountType = "myself" | "testingForSomeoneElse";
export type CommunicationPreference = "speaking" | "typing";
export type HearingDevice = "hearingAids" | "cochlearImplants" | "both" | "none";
export type RelayVoice = "feminine" | "masculine" | "neutral";
export type ConsentRoute = "ip-cts" | "ip-relay";
type CompletionReason = "success" | "waitlisted" | "abandoned";

/** The steps to which a user returns after the app was closed. */
export type ResumeCheckpoint =
  | "name-capture"
  | "email"
  | "account-type"
  | "communication-preference"
  | "voice"
  | "verify-identity"
  | "birthday"
  | "address"
  | "ssn"
  | "ip-cts-consent"
  | "ip-relay-consent"
  | "attribution"
  | "permissions";

/** Texts are empty while unknown, never absent. */
export interface OnboardingContext {
  name: string;
  email: string;
  nameDraft: string;
  emailDraft: string;
  /** The welcome screen first offers to continue where the user left off. */
  resumePromptPending: boolean;
  /** The phone step is behind the user: signed in, or sent to the waitlist from there. */
  authEntryCompleted: boolean;
  /** "address" when that step was entered without the birthday step, to which BACK would lead. */
  postAuthBackBoundary: "address" | null;
  /** Two upper-case letters. */
  countryCode: string;
  waitlistPhoneNumber: string;
  waitlistName: string;
  waitlistEmail: string;
  completionReason: CompletionReason | null;
  accountType: AccountType | null;
  /** The identity setting that goes with the default account type still has to be saved. */
  defaultIdentityPending: boolean;
  communicationPreference: CommunicationPreference | null;
  hearingDevice: HearingDevice | null;
  voice: RelayVoice | null;
  identityIntroAcknowledged: boolean;
  /** MM/DD/YYYY */
  birthday: string;
  birthdayDraft: string;
  address: AddressCandidate | null;
  /** Signed, or not required. */
  ipCtsConsented: boolean;
  /** Confirmed, or not required. */
  ipRelayConsented: boolean;
  completedConsentRoute: ConsentRoute | null;
  resumeCheckpoint: ResumeCheckpoint | null;
  /** The server says that the user's former number was revoked. */
  revokedReEnrollmentResume: boolean;
  /** Registering again after a revoked number was started on this device. */
  revokedReEnrollmentActive: boolean;
  ssnSubmitted: boolean;
  contactsPermissionResult: NativePermissionStatus | null;
  skippedContactsPermissionStep: boolean;
  attPermissionResult: NativePermissionStatus | null;
  assignedNumber: string;
}

/** What the server knows of a user. A field it doesn't know is absent, not null. */
export type OnboardingServerContext = Partial<OnboardingContext>;

export interface OnboardingMachineInput {
  serverContext?: OnboardingServerContext;
  /** The persisted part of an earlier run's context. */
  restoredContext?: Partial<OnboardingContext>;
}

export type OnboardingEvent =
  | { type: "BEGIN" | "BACK" | "NEXT" | "RETRY" | "EXIT" }
  | {
      type: "SUBMIT.phoneNumber" | "RESULT.geoPermissionsBlocked";
      /** What is absent stays as it is. */
      countryCode?: string;
      phoneNumber?: string;
    }
  | { type: "SUBMIT.otp"; serverContext?: OnboardingServerContext }
  | { type: "UPDATE.name" | "UPDATE.email" | "UPDATE.birthday"; value: string }
  | { type: "SUBMIT.name"; name: string }
  | { type: "SUBMIT.email"; email: string }
  | { type: "SUBMIT.accountType"; choice: AccountType }
  | {
      type: "SUBMIT.communicationPreference";
      choice: CommunicationPreference;
      /** Null asks for the permission again; absent keeps what is known. */
      contactsPermissionResult?: "granted" | "limited" | null;
    }
  | { type: "SUBMIT.hearingDevice"; choice: HearingDevice }
  | { type: "SUBMIT.voice"; choice: RelayVoice }
  | { type: "SUBMIT.attribution" }
  | {
      type: "SUBMIT.permissions";
      result: NativePermissionStatus;
      attPermissionResult?: NativePermissionStatus | null;
    }
  | { type: "SUBMIT.birthday"; birthday: string }
  | { type: "SUBMIT.address"; address: AddressCandidate }
  /**
   * `requiredConsent`: the unsigned consent that the server asks for; null when it asks for none.
   * The digits stay with their step: events pass through inspectors.
   */
  | { type: "SUBMIT.ssn"; requiredConsent?: ConsentRoute | null }
  | { type: "SUBMIT.consent" | "SUBMIT.ipRelayConsent" }
  | { type: "SUBMIT.waitlist"; name: string; email: string }
  | { type: "ACQUIRE.complete"; assignedNumber?: string }
  | {
      type:
        | "RESULT.error"
        | "RESULT.vpn"
        | "RESULT.voip"
        | "RESULT.countryNotSupported"
        | "RESULT.waitlistEligible"
        | "RESULT.waitlistIneligible";
    }
  | { type: "DEBUG.reset" };

export type OnboardingEventType = OnboardingEvent["type"];
