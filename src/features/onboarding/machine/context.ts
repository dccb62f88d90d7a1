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

/** Whoever left the app at one of these had passed the introduction to the identity check. */
const CHECKPOINTS_AFTER_IDENTITY_INTRO: readonly (ResumeCheckpoint | null)[] = [
  "birthday",
  "address",
  "ssn",
  "ip-cts-consent",
  "ip-relay-consent",
];

const textOrEmpty = (value: unknown): string => (typeof value === "string" ? value : "");
const isBlank = (value: unknown): boolean => textOrEmpty(value).trim() === "";

/** Where the server and the device both know an answer, the server's holds. */
export function createInitialContext({
  serverContext: server,
  restoredContext,
}: OnboardingMachineInput = {}): OnboardingContext {
  const continuesReEnrollment =
    server?.revokedReEnrollmentResume === true && restoredContext?.revokedReEnrollmentActive === true;
  // Progress made before the number was revoked doesn't count for registering again.
  const restored =
    server?.revokedReEnrollmentResume === true && !continuesReEnrollment ? undefined : restoredContext;
  const merged: OnboardingContext = { ...INITIAL_ONBOARDING_CONTEXT, ...restored, ...server };

  /** With a server context, only what the server vouches for counts as saved. */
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

/** Where nothing says so outright, the progress made tells. */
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

/** After the one-time code: the answers that the server holds for the user who signed in. */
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
    // Another account may have been used on this phone before: its address is not this user's.
    address: server.address ?? null,
    nameDraft: context.nameDraft,
    emailDraft: context.emailDraft,
    birthdayDraft: context.birthdayDraft,
  };
}
