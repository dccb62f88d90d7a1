/*
 * Drives a user's registration as a state chart in which most states name a screen and the events
 * it accepts. `entry` shows the resume prompt or goes to `resume`, where an ordered list of guards
 * picks the step from the context. Steps save answers through actions and then move on, while
 * `maybe-attribution`, `after-permissions` and `after-identity-intro` have no screen and only
 * route by `always`. The way to a number leads through `acquire-number.pending`, whose result
 * events open an outcome screen or, on `ACQUIRE.complete`, `welcome-to-mavu`. From there `NEXT`
 * enters the final state `complete`.
 */
import { not, setup, stateIn } from "xstate";
import { onboardingActions } from "./actions";
import { createInitialContext } from "./context";
import { onboardingGuards } from "./guards";
import { fullScreen, type OnboardingStateMeta, step } from "./steps";
import type { OnboardingContext, OnboardingEvent, OnboardingMachineInput } from "./types";

/**
 * The `{} as` values serve type inference only; the real context comes from `createInitialContext`
 * when an actor is created. Because the actions and guards are registered here, the chart can
 * refer to them by string, and TypeScript reports a name that is in neither map. The typed `meta`
 * makes each screen state supply a full `OnboardingStateMeta`, which `step` and `fullScreen`
 * build. A new guard or action therefore goes into its map first and is then named in the chart.
 */
const onboardingSetup = setup({
  types: {
    context: {} as OnboardingContext,
    events: {} as OnboardingEvent,
    input: {} as OnboardingMachineInput,
    meta: {} as OnboardingStateMeta,
  },
  actions: onboardingActions,
  guards: onboardingGuards,
});

/** The steps that may still be missing before a number can be assigned, in the order in which they come. */
const identityRows = [
  { guard: "resumeNeedsBirthday", target: "birthday" },
  { guard: "resumeNeedsAddress", target: "address", actions: "setPostAuthBackBoundaryAddress" },
  { guard: "resumeNeedsSsnSubmission", target: "ssn" },
  { guard: "resumeNeedsIpCtsConsent", target: "ip-cts-consent" },
  { guard: "resumeNeedsIpRelayConsent", target: "ip-relay-consent" },
] as const;

/**
 * Shared by `after-permissions` and `after-identity-intro`, so both continue in the same order.
 * With the birthday known and the address missing, the first guard fails and the second sends the
 * user to `address`, running `setPostAuthBackBoundaryAddress` on the way. The last row has no
 * guard, so the list yields a target in every case, and a row added below it would never be
 * reached. The number is looked at after the identity steps here, whereas `resume` looks at it
 * before them and so spreads only `identityRows`. `as const` keeps the names as literals, which
 * the typed chart needs.
 */
const afterIdentityRows = [
  ...identityRows,
  { guard: "resumeHasAssignedNumber", target: "welcome-to-mavu" },
  { target: "acquire-number.pending" },
] as const;

/** Back from the first step after the contacts permission, when that step was skipped. */
const backOverSkippedPermissions = [
  { guard: "skippedContactsPermissionStepBackToAttribution", target: "attribution" },
  { guard: "skippedContactsPermissionStepBackToVoice", target: "voice" },
  { guard: "skippedContactsPermissionStep", target: "communication-preference" },
  { target: "permissions" },
] as const;

/** If an event has several transitions, the first one whose guard is true is taken. */
export const onboardingMachine = onboardingSetup.createMachine({
  id: "onboarding",
  // Runs once for each actor, before `entry` is evaluated, so the guards there and in `resume`
  // already see the context built from the input. The `always` transitions are followed in the
  // same step, so observers don't see `entry` as a resting state. In `resume` the checkpoint rows
  // stand before most rows for missing answers: if `resumeAtEmailCheckpoint` and `resumeNeedsName`
  // are both true, the user lands on `email`. Moving a row therefore changes where people
  // continue. Steps name a checkpoint action on entry, and `pending` names
  // `clearResumeCheckpoint`.
  context: ({ input }) => createInitialContext(input),
  initial: "entry",
  on: {
    "DEBUG.reset": { target: ".welcome", actions: "resetProgressContextForDebug" },
  },
  states: {
    entry: {
      always: [{ guard: "shouldShowResumePrompt", target: "resume-welcome" }, { target: "resume" }],
    },

    /** Finds the step at which the user continues, from the context alone. */
    resume: {
      always: [
        { guard: "resumeNeedsAuthEntry", target: "welcome", actions: "clearPostAuthBackBoundary" },
        { guard: "resumeHasAssignedNumber", target: "welcome-to-mavu" },
        { guard: "resumeNeedsWaitlist", target: "acquire-number.waitlist-eligible" },
        { guard: "resumeAtNameCaptureCheckpoint", target: "name-capture" },
        { guard: "resumeAtEmailCheckpoint", target: "email" },
        { guard: "resumeAtAccountTypeCheckpoint", target: "account-type" },
        { guard: "resumeAtCommunicationPreferenceCheckpoint", target: "communication-preference" },
        { guard: "resumeAtVoiceCheckpoint", target: "voice" },
        { guard: "resumeAtVerifyIdentityCheckpoint", target: "verify-identity" },
        { guard: "resumeAtBirthdayCheckpoint", target: "birthday" },
        { guard: "resumeAtAddressCheckpoint", target: "address" },
        { guard: "resumeAtSsnCheckpoint", target: "ssn" },
        { guard: "resumeAtIpCtsConsentCheckpoint", target: "ip-cts-consent" },
        { guard: "resumeAtIpRelayConsentCheckpoint", target: "ip-relay-consent" },
        { guard: "resumeAtAttributionCheckpoint", target: "attribution" },
        { guard: "resumeAtPermissionsCheckpoint", target: "permissions" },
        { guard: "resumeNeedsName", target: "name-capture" },
        { guard: "resumeNeedsEmail", target: "email" },
        { guard: "resumeNeedsCommunicationPreference", target: "communication-preference" },
        { guard: "resumeNeedsVoice", target: "voice" },
        { guard: "resumeNeedsPermissions", target: "maybe-attribution" },
        { guard: "resumeNeedsIdentityIntro", target: "verify-identity" },
        ...identityRows,
        { guard: "resumeNeedsNumberClaim", target: "acquire-number.pending" },
      ],
    },

    "resume-welcome": {
      meta: fullScreen("WelcomeScreen", [0, 0], { href: "/welcome" }),
      on: { BEGIN: { target: "resume", actions: ["clearCompletionReason", "dismissResumePrompt"] } },
    },

    welcome: {
      meta: fullScreen("WelcomeScreen", [0, 0]),
      on: {
        BEGIN: { target: "phone", actions: "clearCompletionReason" },
        "RESULT.error": "acquire-number.error",
        "RESULT.vpn": "acquire-number.vpn",
        "RESULT.countryNotSupported": "acquire-number.country-not-supported",
        "RESULT.voip": "acquire-number.voip",
        "RESULT.waitlistEligible": "acquire-number.waitlist-eligible",
        "RESULT.waitlistIneligible": "acquire-number.waitlist-ineligible",
      },
    },

    phone: {
      meta: step("PhoneScreen", [0, 0.15], { hasInput: true, inputKeyboardType: "phone-pad" }),
      on: {
        BACK: "welcome",
        "SUBMIT.phoneNumber": { target: "otp", actions: ["setCountryCode", "setWaitlistPhoneNumber"] },
        "RESULT.geoPermissionsBlocked": {
          guard: not("isSupportedServiceCountry"),
          target: "acquire-number.waitlist-eligible",
          actions: ["setCountryCode", "setWaitlistPhoneNumber", "setAuthEntryCompleted"],
        },
      },
    },

    otp: {
      meta: step("OtpScreen", [0, 0.43], { hasInput: true, inputKeyboardType: "number-pad" }),
      on: {
        BACK: "phone",
        "SUBMIT.otp": { target: "resume", actions: ["mergeServerContext", "setAuthEntryCompleted"] },
      },
    },

    "name-capture": {
      meta: step("NameCaptureScreen", [0, 0.69], { hasInput: true }),
      entry: "setResumeCheckpointNameCapture",
      on: {
        BACK: { guard: "canBackFromNameCapture", target: "phone" },
        "UPDATE.name": { actions: "setDraftName" },
        "SUBMIT.name": { target: "email", actions: ["setName", "setDefaultAccountType"] },
      },
    },

    email: {
      meta: step("EmailScreen", [0, 1], { hasInput: true, inputKeyboardType: "email-address" }),
      entry: "setResumeCheckpointEmail",
      on: {
        BACK: "name-capture",
        "UPDATE.email": { actions: "setDraftEmail" },
        "SUBMIT.email": { target: "communication-preference", actions: "setEmail" },
      },
    },

    "account-type": {
      meta: step("AccountTypeScreen", [1, 0.2]),
      entry: "setResumeCheckpointAccountType",
      on: {
        BACK: "name-capture",
        "SUBMIT.accountType": [
          { guard: "isDemoChoice", target: "demo-unavailable" },
          { target: "communication-preference", actions: "setAccountType" },
        ],
      },
    },

    "demo-unavailable": {
      meta: fullScreen("DemoUnavailableScreen", [1, 0.2], { href: "/outcome/demo-unavailable" }),
      on: { BACK: "account-type" },
    },

    "communication-preference": {
      meta: step("CommunicationPreferenceScreen", [1, 0.4]),
      entry: "setResumeCheckpointCommunicationPreference",
      on: {
        BACK: "email",
        "SUBMIT.communicationPreference": [
          { guard: "choosesTypedResponses", target: "voice", actions: "setCommunicationPreference" },
          { target: "maybe-attribution", actions: "setCommunicationPreference" },
        ],
      },
    },

    "hearing-device": {
      meta: step("HearingDeviceScreen", [1, 0.73]),
      on: {
        BACK: "communication-preference",
        "SUBMIT.hearingDevice": { target: "voice", actions: "setHearingDevice" },
      },
    },

    voice: {
      meta: step("VoiceScreen", [1, 0.7]),
      entry: "setResumeCheckpointVoice",
      on: {
        BACK: "communication-preference",
        "SUBMIT.voice": { target: "maybe-attribution", actions: "setVoice" },
      },
    },

    "maybe-attribution": {
      always: [
        { guard: "needsAttributionSurvey", target: "attribution" },
        { guard: "hasContactsPermission", target: "after-permissions" },
        { target: "permissions" },
      ],
    },

    attribution: {
      // `hasInput` is for the few users who type an answer: it keeps the button above the keyboard.
      meta: step("AttributionScreen", [1, 0.85], { hasInput: true, preserveKeyboardOnEntry: false }),
      entry: "setResumeCheckpointAttribution",
      on: {
        BACK: [{ guard: "usesTypedResponses", target: "voice" }, { target: "communication-preference" }],
        "SUBMIT.attribution": [
          { guard: "hasContactsPermission", target: "after-permissions" },
          { target: "permissions" },
        ],
      },
    },

    permissions: {
      meta: step("PermissionsScreen", [1, 1]),
      entry: "setResumeCheckpointPermissions",
      on: {
        BACK: [
          { guard: "permissionsBackToAttribution", target: "attribution" },
          { guard: "usesTypedResponses", target: "voice" },
          { target: "communication-preference" },
        ],
        "SUBMIT.permissions": {
          target: "after-permissions",
          actions: ["setContactsPermissionResult", "setAttPermissionResult"],
        },
      },
    },

    "after-permissions": {
      always: [{ guard: "resumeNeedsIdentityIntro", target: "verify-identity" }, ...afterIdentityRows],
    },

    "verify-identity": {
      meta: step("VerifyIdentityScreen", [2, 0.13]),
      entry: "setResumeCheckpointVerifyIdentity",
      on: {
        BACK: backOverSkippedPermissions,
        NEXT: { target: "after-identity-intro", actions: "setIdentityIntroAcknowledged" },
      },
    },

    "after-identity-intro": { always: afterIdentityRows },

    birthday: {
      meta: step("BirthdayScreen", [2, 0.32], { hasInput: true, inputKeyboardType: "number-pad" }),
      entry: "setResumeCheckpointBirthday",
      on: {
        BACK: [{ guard: "isFccCountry", target: "verify-identity" }, ...backOverSkippedPermissions],
        "UPDATE.birthday": { actions: "setDraftBirthday" },
        "SUBMIT.birthday": [
          { guard: "isE911Country", target: "address", actions: "setBirthday" },
          { target: "acquire-number.pending", actions: "setBirthday" },
        ],
      },
    },

    address: {
      meta: step("AddressScreen", [2, 0.76], { hasInput: true, preserveKeyboardOnEntry: false }),
      entry: "setResumeCheckpointAddress",
      on: {
        BACK: { guard: "canBackFromAddress", target: "birthday" },
        "SUBMIT.address": [
          { guard: "isSsnRequired", target: "ssn", actions: "setAddress" },
          { target: "acquire-number.pending", actions: "setAddress" },
        ],
      },
    },

    ssn: {
      meta: step("SsnScreen", [2, 1], { hasInput: true, inputKeyboardType: "number-pad" }),
      entry: "setResumeCheckpointSsn",
      on: {
        BACK: "address",
        "SUBMIT.ssn": [
          { guard: "requiresBackendIpCtsConsent", target: "ip-cts-consent", actions: "setSsnSubmitted" },
          { guard: "requiresBackendIpRelayConsent", target: "ip-relay-consent", actions: "setSsnSubmitted" },
          {
            guard: "hasNoBackendRequiredConsent",
            target: "acquire-number.pending",
            actions: ["setSsnSubmitted", "setSelectedConsentResolved"],
          },
          { guard: "requiresIpCtsConsent", target: "ip-cts-consent", actions: "setSsnSubmitted" },
          { guard: "requiresIpRelayConsent", target: "ip-relay-consent", actions: "setSsnSubmitted" },
          { target: "acquire-number.pending", actions: "setSsnSubmitted" },
        ],
      },
    },

    "ip-cts-consent": {
      meta: step("IpCtsConsentScreen", [3, 0.46], { hasInput: true, preserveKeyboardOnEntry: false }),
      entry: "setResumeCheckpointIpCtsConsent",
      on: {
        BACK: "ssn",
        "SUBMIT.consent": { target: "acquire-number.pending", actions: "setIpCtsConsented" },
      },
    },

    "ip-relay-consent": {
      meta: step("IpRelayConsentScreen", [3, 0.46]),
      entry: "setResumeCheckpointIpRelayConsent",
      on: {
        BACK: "ssn",
        "SUBMIT.ipRelayConsent": { target: "acquire-number.pending", actions: "setIpRelayConsented" },
      },
    },

    "acquire-number": {
      initial: "pending",
      on: {
        EXIT: {
          guard: not(stateIn({ "acquire-number": "pending" })),
          target: "welcome",
          actions: ["clearProgressContext", "setCompletionAbandoned"],
        },
      },
      states: {
        pending: {
          meta: fullScreen("AcquirePendingScreen", [3, 1], { href: "/acquire-pending" }),
          entry: "clearResumeCheckpoint",
          on: {
            "ACQUIRE.complete": { target: "#onboarding.welcome-to-mavu", actions: "setAssignedNumber" },
            "RESULT.error": "error",
            "RESULT.vpn": "vpn",
            "RESULT.countryNotSupported": "country-not-supported",
            "RESULT.voip": "voip",
            "RESULT.waitlistEligible": "waitlist-eligible",
            "RESULT.waitlistIneligible": "waitlist-ineligible",
          },
        },
        error: {
          meta: fullScreen("AcquireErrorScreen", [3, 1], { href: "/outcome/error", exitGesture: "swipe" }),
          on: { RETRY: "pending" },
        },
        vpn: {
          meta: fullScreen("AcquireVpnScreen", [3, 1], { href: "/outcome/vpn", exitGesture: "swipe" }),
          on: { RETRY: "pending" },
        },
        "country-not-supported": {
          meta: fullScreen("AcquireCountryUnsupportedScreen", [3, 1], {
            href: "/outcome/country-not-supported",
            exitGesture: "swipe",
          }),
          on: { RETRY: "pending" },
        },
        voip: {
          meta: fullScreen("AcquireVoipScreen", [3, 1], { href: "/outcome/voip", exitGesture: "swipe" }),
          on: { RETRY: "#onboarding.phone" },
        },
        "waitlist-eligible": {
          meta: fullScreen("AcquireWaitlistEligibleScreen", [3, 1], { href: "/outcome/waitlist-eligible" }),
          on: {
            "SUBMIT.waitlist": {
              target: "#onboarding.welcome",
              actions: ["clearProgressContext", "setWaitlistSubmission", "setCompletionWaitlisted"],
            },
          },
        },
        "waitlist-ineligible": {
          meta: fullScreen("AcquireWaitlistIneligibleScreen", [3, 1], {
            href: "/outcome/waitlist-ineligible",
            exitGesture: "swipe",
          }),
        },
      },
    },

    "welcome-to-mavu": {
      meta: fullScreen("WelcomeToMavuScreen", [3, 1]),
      on: { NEXT: { target: "complete", actions: "setCompletionSuccess" } },
    },

    complete: { type: "final" },
  },
});
