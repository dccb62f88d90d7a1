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

/** Texts that aren't known are empty, never undefined. */
export interface OnboardingContext {
  name: string;
  email: string;
  nameDraft: string;
  emailDraft: string;
  /** Whether the welcome screen has yet to offer to continue where the user left off. */
  resumePromptPending: boolean;
  /** Whether the user has completed the phone step: they have signed in, or gone to the waitlist. */
  authEntryCompleted: boolean;
  /** "address" if the user came to that step without the birthday step before it, so BACK must not lead there. */
  postAuthBackBoundary: "address" | null;
  /** Two upper-case letters. */
  countryCode: string;
  waitlistPhoneNumber: string;
  waitlistName: string;
  waitlistEmail: string;
  completionReason: CompletionReason | null;
  accountType: AccountType | null;
  /** Whether the identity that belongs to the default account type still has to be saved. */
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
  /** Whether the server has revoked the user's former number. */
  revokedReEnrollmentResume: boolean;
  /** Whether the user has begun on this phone to register again after the number was revoked. */
  revokedReEnrollmentActive: boolean;
  ssnSubmitted: boolean;
  contactsPermissionResult: NativePermissionStatus | null;
  skippedContactsPermissionStep: boolean;
  attPermissionResult: NativePermissionStatus | null;
  assignedNumber: string;
}

/** What the server knows about a user. Unknown fields are absent, not null. */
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
      /** Fields that are absent stay as they are in the context. */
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
      /** Null has the permission asked for again. If absent, the known result is kept. */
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
   * The SSN itself is not in the event, since events are passed to inspectors, which log them.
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
