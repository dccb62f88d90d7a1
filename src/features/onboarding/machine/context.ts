import { sanitizeBirthdayDraft } from "./birthday";
import type {
  OnboardingContext,
  OnboardingMachineInput,
  OnboardingServerContext,
  ResumeCheckpoint,
} from "./types";

export const INITIAL_ONBOARDING_CONTEXT: OnboardingContext = {
  name: "",
  email: "",
  nameDraft: "",
  emailDraft: "",
  resumePromptPending: false,
  authEntryCompleted: false,
  postAuthBackBoundary: null,
  countryCode: "US",
  waitlistPhoneNumber: "",
  waitlistName: "",
  waitlistEmail: "",
  completionReason: null,
  accountType: null,
  defaultIdentityPending: false,
  communicationPreference: null,
  hearingDevice: null,
  voice: null,
  identityIntroAcknowledged: false,
  birthday: "",
  birthdayDraft: "",
  address: null,
  ipCtsConsented: false,
  ipRelayConsented: false,
  completedConsentRoute: null,
  resumeCheckpoint: null,
  revokedReEnrollmentResume: false,
  revokedReEnrollmentActive: false,
  ssnSubmitted: false,
  contactsPermissionResult: null,
  skippedContactsPermissionStep: false,
  attPermissionResult: null,
  assignedNumber: "",
};

/** A user who left the app at one of these steps had already seen the introduction to the identity check. */
const CHECKPOINTS_AFTER_IDENTITY_INTRO: readonly (ResumeCheckpoint | null)[] = [
  "birthday",
  "address",
  "ssn",
  "ip-cts-consent",
  "ip-relay-consent",
];

const textOrEmpty = (value: unknown): string => (typeof value === "string" ? value : "");
const isBlank = (value: unknown): boolean => textOrEmpty(value).trim() === "";

/** If the server and the phone both have an answer, the server's is used. */
export function createInitialContext({
  serverContext: server,
  restoredContext,
}: OnboardingMachineInput = {}): OnboardingContext {
  const continuesReEnrollment =
    server?.revokedReEnrollmentResume === true && restoredContext?.revokedReEnrollmentActive === true;
  // After the number was revoked, the user registers again from the start, without the earlier progress.
  const restored =
    server?.revokedReEnrollmentResume === true && !continuesReEnrollment ? undefined : restoredContext;
  const merged: OnboardingContext = { ...INITIAL_ONBOARDING_CONTEXT, ...restored, ...server };

  /** If there is a server context, only the answers in it count as saved. */
  const saved = (field: "name" | "email" | "birthday"): string => {
    if (server && field in server) return textOrEmpty(server[field]);
    return !server || continuesReEnrollment ? textOrEmpty(restored?.[field]) : "";
  };
  const draft = (field: "name" | "email" | "birthday"): string => {
    const key = `${field}Draft` as const;
    return textOrEmpty(restored && key in restored ? restored[key] : restored?.[field]);
  };

  return {
    ...merged,
    name: saved("name"),
    email: saved("email"),
    birthday: sanitizeBirthdayDraft(saved("birthday")),
    nameDraft: draft("name"),
    emailDraft: draft("email"),
    birthdayDraft: sanitizeBirthdayDraft(draft("birthday")),
    completedConsentRoute: completedConsentRoute(merged),
    identityIntroAcknowledged: hasPassedIdentityIntro(merged, restored, server),
    resumePromptPending:
      merged.authEntryCompleted === true &&
      (restored?.authEntryCompleted === true || server?.authEntryCompleted === true),
  };
}

function completedConsentRoute(context: OnboardingContext): OnboardingContext["completedConsentRoute"] {
  const { completedConsentRoute: route, communicationPreference, ipCtsConsented, ipRelayConsented } = context;
  const stands =
    (route === "ip-cts" && communicationPreference === "speaking" && ipCtsConsented) ||
    (route === "ip-relay" && communicationPreference === "typing" && ipRelayConsented);
  return stands ? route : null;
}

/** If neither the server nor the phone has recorded it, it is concluded from the user's progress. */
function hasPassedIdentityIntro(
  { resumeCheckpoint }: OnboardingContext,
  restored: Partial<OnboardingContext> | undefined,
  server: OnboardingServerContext | undefined,
): boolean {
  if (server && "identityIntroAcknowledged" in server) return server.identityIntroAcknowledged === true;
  if (restored && "identityIntroAcknowledged" in restored) return restored.identityIntroAcknowledged === true;
  if (resumeCheckpoint !== null) return CHECKPOINTS_AFTER_IDENTITY_INTRO.includes(resumeCheckpoint);
  if (isBlank(restored?.birthday)) return false;
  return !server || !isBlank(server.birthday);
}

/** Adds the server's answers once the user has signed in with the one-time code. */
export function mergeServerContext(
  context: OnboardingContext,
  server: OnboardingServerContext | undefined,
): OnboardingContext {
  if (!server) return context;
  return {
    ...context,
    ...server,
    name: textOrEmpty(server.name),
    email: textOrEmpty(server.email),
    birthday: sanitizeBirthdayDraft(textOrEmpty(server.birthday)),
    // Never the address in `context`, which may come from another account used on this phone before.
    address: server.address ?? null,
    nameDraft: context.nameDraft,
    emailDraft: context.emailDraft,
    birthdayDraft: context.birthdayDraft,
  };
}
