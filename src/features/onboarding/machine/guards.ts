/*
 * Answers the yes-or-no questions by which the onboarding machine picks its next step. Most guards
 * read only the context and the event, but the survey guards read the attribution store, so their
 * result can change without any event. XState evaluates guards before the transition's actions, so
 * a value that the event brings isn't in the context yet. Several `resume` guards can be true at
 * once, and then the order in which the machine tries them decides.
 */
import { isE911Country, isFccCountry, isSupportedServiceCountry } from "#/src/api/compliance-rules";
import { isAllowed } from "#/src/services/permissions";
import {
  hasOnboardingAttributionSurveyResponse,
  needsOnboardingAttributionSurvey,
} from "./attribution-survey";
import type { OnboardingContext, OnboardingEvent, ResumeCheckpoint } from "./types";

interface GuardArgs {
  context: OnboardingContext;
  event: OnboardingEvent;
}

const isBlank = (text: string) => text.trim() === "";
const isAt =
  (checkpoint: ResumeCheckpoint) =>
  ({ context }: GuardArgs) =>
    context.resumeCheckpoint === checkpoint;

const isSpeaking = ({ context }: GuardArgs) => context.communicationPreference === "speaking";
const isTyping = ({ context }: GuardArgs) => context.communicationPreference === "typing";
const isFcc = ({ context }: GuardArgs) => isFccCountry(context.countryCode);
const isE911 = ({ context }: GuardArgs) => isE911Country(context.countryCode);
/**
 * Wrapped so that the guard's arguments aren't passed on: they would replace the default parameter
 * that reads the store. The same holds for `needsAttributionSurvey`.
 */
const hasAnsweredSurvey = () => hasOnboardingAttributionSurveyResponse();
const hasSkippedContacts = ({ context }: GuardArgs) => context.skippedContactsPermissionStep;

/** The consent that the server requires after the SSN; null if it requires none, undefined if it didn't say. */
const requiredConsentOf = ({ event }: GuardArgs) =>
  event.type === "SUBMIT.ssn" ? event.requiredConsent : undefined;

export const onboardingGuards = {
  // Once the user has signed in, there is no way back to the steps before.
  canBackFromNameCapture: ({ context }: GuardArgs) => !context.authEntryCompleted,
  canBackFromAddress: ({ context }: GuardArgs) => context.postAuthBackBoundary !== "address",
  // A blocked number brings its own country, which the context doesn't hold yet. With "US" stored
  // and "FR" in the event, "FR" is the one to check.
  isSupportedServiceCountry: ({ context, event }: GuardArgs) =>
    isSupportedServiceCountry(
      event.type === "RESULT.geoPermissionsBlocked" ? event.countryCode : context.countryCode,
    ),
  isDemoChoice: ({ event }: GuardArgs) =>
    event.type === "SUBMIT.accountType" && event.choice === "testingForSomeoneElse",
  // Reads the choice from the event, while `usesTypedResponses` reads the stored one and suits
  // later steps.
  choosesTypedResponses: ({ event }: GuardArgs) =>
    event.type === "SUBMIT.communicationPreference" && event.choice === "typing",
  usesTypedResponses: isTyping,
  hasContactsPermission: ({ context: { contactsPermissionResult } }: GuardArgs) =>
    isAllowed(contactsPermissionResult),
  permissionsBackToAttribution: hasAnsweredSurvey,
  skippedContactsPermissionStep: hasSkippedContacts,
  // For a typing user who has answered the survey, this guard and the next can both be true.
  skippedContactsPermissionStepBackToAttribution: (args: GuardArgs) =>
    hasSkippedContacts(args) && hasAnsweredSurvey(),
  skippedContactsPermissionStepBackToVoice: (args: GuardArgs) => hasSkippedContacts(args) && isTyping(args),
  isFccCountry: isFcc,
  isSsnRequired: isFcc,
  isE911Country: isE911,
  // The server's demand counts only if it fits the chosen service. For a speaking user, "ip-relay"
  // makes both of these guards false, and `requiresIpCtsConsent` can still ask for consent by
  // country.
  requiresBackendIpCtsConsent: (args: GuardArgs) => isSpeaking(args) && requiredConsentOf(args) === "ip-cts",
  requiresBackendIpRelayConsent: (args: GuardArgs) =>
    isTyping(args) && requiredConsentOf(args) === "ip-relay",
  // Strictly null: if the server said nothing, the value is undefined, and that doesn't waive the
  // consent.
  hasNoBackendRequiredConsent: (args: GuardArgs) => requiredConsentOf(args) === null,
  requiresIpCtsConsent: (args: GuardArgs) => isFcc(args) && isSpeaking(args),
  requiresIpRelayConsent: (args: GuardArgs) => isFcc(args) && isTyping(args),

  needsAttributionSurvey: () => needsOnboardingAttributionSurvey(),

  shouldShowResumePrompt: ({ context }: GuardArgs) => context.resumePromptPending,
  resumeNeedsAuthEntry: ({ context }: GuardArgs) => !context.authEntryCompleted,
  resumeHasAssignedNumber: ({ context }: GuardArgs) => !isBlank(context.assignedNumber),
  resumeNeedsWaitlist: ({ context }: GuardArgs) => !isSupportedServiceCountry(context.countryCode),

  resumeAtNameCaptureCheckpoint: isAt("name-capture"),
  // Without a name this checkpoint doesn't hold, so the user can be asked for the name first.
  resumeAtEmailCheckpoint: (args: GuardArgs) => isAt("email")(args) && !isBlank(args.context.name),
  resumeAtAccountTypeCheckpoint: isAt("account-type"),
  resumeAtCommunicationPreferenceCheckpoint: isAt("communication-preference"),
  resumeAtVoiceCheckpoint: isAt("voice"),
  // The checkpoint may have been saved under another country, so the country is checked again.
  resumeAtVerifyIdentityCheckpoint: (args: GuardArgs) => isFcc(args) && isAt("verify-identity")(args),
  resumeAtBirthdayCheckpoint: isAt("birthday"),
  resumeAtAddressCheckpoint: isAt("address"),
  resumeAtSsnCheckpoint: isAt("ssn"),
  resumeAtIpCtsConsentCheckpoint: isAt("ip-cts-consent"),
  resumeAtIpRelayConsentCheckpoint: isAt("ip-relay-consent"),
  resumeAtAttributionCheckpoint: isAt("attribution"),
  resumeAtPermissionsCheckpoint: isAt("permissions"),

  resumeNeedsName: ({ context }: GuardArgs) => isBlank(context.name),
  resumeNeedsEmail: ({ context }: GuardArgs) => isBlank(context.email),
  resumeNeedsCommunicationPreference: ({ context }: GuardArgs) => context.communicationPreference === null,
  resumeNeedsVoice: (args: GuardArgs) => isTyping(args) && args.context.voice === null,
  // A refusal is an answer too; only null means that the user hasn't been asked.
  resumeNeedsPermissions: ({ context }: GuardArgs) => context.contactsPermissionResult === null,
  resumeNeedsIdentityIntro: (args: GuardArgs) => isFcc(args) && !args.context.identityIntroAcknowledged,
  resumeNeedsBirthday: ({ context }: GuardArgs) => isBlank(context.birthday),
  // Outside the E911 countries a missing address doesn't hold the user up.
  resumeNeedsAddress: (args: GuardArgs) => isE911(args) && args.context.address === null,
  resumeNeedsSsnSubmission: (args: GuardArgs) => isFcc(args) && !args.context.ssnSubmitted,
  // Waits for the SSN, so that this guard and `resumeNeedsSsnSubmission` are never true together.
  // Without a communication preference, neither consent guard is true.
  resumeNeedsIpCtsConsent: (args: GuardArgs) =>
    isFcc(args) && args.context.ssnSubmitted && isSpeaking(args) && !args.context.ipCtsConsented,
  resumeNeedsIpRelayConsent: (args: GuardArgs) =>
    isFcc(args) && args.context.ssnSubmitted && isTyping(args) && !args.context.ipRelayConsented,
  resumeNeedsNumberClaim: ({ context }: GuardArgs) => isBlank(context.assignedNumber),
};
