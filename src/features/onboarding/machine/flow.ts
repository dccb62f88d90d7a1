/*
 * Binds the onboarding machine to its storage settings, "replace" navigation and inspection, and
 * exports the resulting hooks. On import it also gives the onboarding gate a function that reads
 * the flow's current snapshot.
 */
import { ONBOARDING_FLOW_STORAGE_KEY, setOnboardingSnapshotProbe } from "#/src/services/auth/onboarding-gate";
import { createFlow } from "../flow/create-flow";
import { onboardingMachine } from "./machine";
import { reportInspection } from "./observer";
import type { OnboardingStateMeta } from "./steps";
import { createOnboardingTransitionInspector } from "./transition-inspector";
import type { OnboardingContext } from "./types";

/**
 * `satisfies` rejects an unknown key but doesn't report a new context field that is absent here.
 * `resumePromptPending` is left out because `createInitialContext` works it out anew.
 */
const ONBOARDING_PERSISTED_CONTEXT_KEYS = [
  "authEntryCompleted",
  "countryCode",
  "waitlistPhoneNumber",
  "email",
  "name",
  "emailDraft",
  "nameDraft",
  "accountType",
  "defaultIdentityPending",
  "communicationPreference",
  "hearingDevice",
  "voice",
  "identityIntroAcknowledged",
  "birthday",
  "birthdayDraft",
  "address",
  "ssnSubmitted",
  "ipCtsConsented",
  "ipRelayConsented",
  "completedConsentRoute",
  "resumeCheckpoint",
  "revokedReEnrollmentActive",
  "contactsPermissionResult",
  "skippedContactsPermissionStep",
  "attPermissionResult",
  "assignedNumber",
] as const satisfies readonly (keyof OnboardingContext)[];

export const OnboardingFlow = createFlow<typeof onboardingMachine, OnboardingStateMeta>(onboardingMachine, {
  storage: {
    key: ONBOARDING_FLOW_STORAGE_KEY,
    schemaVersion: 1,
    allowKeys: ONBOARDING_PERSISTED_CONTEXT_KEYS,
  },
  navMode: "replace",
  inspector() {
    // Created per `inspector()` call, so one inspector serves all events of that call.
    const transitions = createOnboardingTransitionInspector();
    return {
      next(inspected) {
        transitions.next(inspected);
        reportInspection(inspected);
      },
    };
  },
});

export const { useSnapshot, useSend, useMeta, useController, useBackCoordinator } = OnboardingFlow;

// Passed as a function, so the snapshot is read when asked for.
setOnboardingSnapshotProbe(() => OnboardingFlow.snapshot());
