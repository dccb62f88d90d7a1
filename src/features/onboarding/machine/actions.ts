/*
 * Builds the XState actions by which the onboarding machine changes its context. Each action
 * yields a partial context that `assign` merges over the current one, so fields it doesn't name
 * keep their values. Some write fixed values, others take theirs from the event or from the
 * context as it was before the action. Actions of one transition run in order and each sees the
 * result of the one before, which matters where one of them clears the progress.
 */
import { assign, type ExtractEvent } from "xstate";
import { isAllowed } from "#/src/services/permissions";
import { INITIAL_ONBOARDING_CONTEXT, mergeServerContext } from "./context";
import type { OnboardingContext, OnboardingEvent, OnboardingEventType, ResumeCheckpoint } from "./types";

type Change = Partial<OnboardingContext>;

/**
 * Fixes the type parameters of `assign` in one place. A key that is present with the value
 * undefined would still overwrite the context, which is why optional event fields below fall back
 * to the stored value or to null.
 */
const assignChange = (change: (context: OnboardingContext, event: OnboardingEvent) => Change) =>
  assign<OnboardingContext, OnboardingEvent, undefined, OnboardingEvent, never>(({ context, event }) =>
    change(context, event),
  );

/**
 * For changes that depend on neither the event nor the context.
 */
const write = (change: Change) => assignChange(() => change);

/** Changes the context by an event. The machine has to run the action only for events of the given types. */
const on = <TType extends OnboardingEventType>(
  _types: TType | readonly TType[],
  change: (event: ExtractEvent<OnboardingEvent, TType>, context: OnboardingContext) => Change,
) => assignChange((context, event) => change(event as ExtractEvent<OnboardingEvent, TType>, context));

/**
 * Only records the step to resume at; it doesn't move the machine there.
 */
const checkpoint = (resumeCheckpoint: ResumeCheckpoint) => write({ resumeCheckpoint });

/**
 * `as const` keeps the literal types, so that `on` can infer the union of both events. The list
 * has no effect at run time.
 */
const phoneNumberEvents = ["SUBMIT.phoneNumber", "RESULT.geoPermissionsBlocked"] as const;

/**
 * `clearProgressContext` keeps nothing but `completionReason`, so `setWaitlistSubmission` has to
 * run after it, or the name and email just sent would be lost. `setSelectedConsentResolved` marks
 * the consent for the chosen service as given without naming a completed route: with "speaking"
 * and both flags false, only `ipCtsConsented` becomes true. A flag that is already true stays so.
 */
export const onboardingActions = {
  mergeServerContext: on("SUBMIT.otp", ({ serverContext }, context) =>
    mergeServerContext(context, serverContext),
  ),
  setAuthEntryCompleted: write({ authEntryCompleted: true }),
  setCountryCode: on(phoneNumberEvents, (event, { countryCode }) => ({
    countryCode: event.countryCode ?? countryCode,
  })),
  setWaitlistPhoneNumber: on(phoneNumberEvents, ({ phoneNumber }, { waitlistPhoneNumber }) => ({
    waitlistPhoneNumber: phoneNumber ?? waitlistPhoneNumber,
  })),
  setName: on("SUBMIT.name", ({ name }) => ({ name, nameDraft: name })),
  setEmail: on("SUBMIT.email", ({ email }) => ({ email, emailDraft: email })),
  setDraftName: on("UPDATE.name", ({ value }) => ({ nameDraft: value })),
  setDraftEmail: on("UPDATE.email", ({ value }) => ({ emailDraft: value })),
  setDraftBirthday: on("UPDATE.birthday", ({ value }) => ({ birthdayDraft: value })),
  setDefaultAccountType: write({ accountType: "myself", defaultIdentityPending: true }),
  setAccountType: on("SUBMIT.accountType", ({ choice }) => ({ accountType: choice })),
  setCommunicationPreference: on("SUBMIT.communicationPreference", (event, context) => {
    // The default applies only if the event leaves the result out. An explicit null is kept and
    // overwrites an earlier result such as "denied".
    const { choice, contactsPermissionResult = context.contactsPermissionResult } = event;
    // The permissions step counts as skipped only if access is already allowed. The guards for
    // going back read this flag.
    const mayReadContacts = isAllowed(contactsPermissionResult);
    // `context` still holds the previous preference here. Changing "speaking" to "typing" clears
    // the SSN and consent fields, while choosing "speaking" again leaves them out of the change,
    // so they stay. A first choice differs from null and clears them too.
    return {
      communicationPreference: choice,
      contactsPermissionResult,
      skippedContactsPermissionStep: mayReadContacts,
      defaultIdentityPending: false,
      // Speaking and typing are different services, which require different consents.
      ...(choice !== context.communicationPreference && {
        ssnSubmitted: false,
        ipCtsConsented: false,
        ipRelayConsented: false,
        completedConsentRoute: null,
      }),
    };
  }),
  setHearingDevice: on("SUBMIT.hearingDevice", ({ choice }) => ({ hearingDevice: choice })),
  setVoice: on("SUBMIT.voice", ({ choice }) => ({ voice: choice })),
  setContactsPermissionResult: on("SUBMIT.permissions", ({ result }) => ({
    contactsPermissionResult: result,
    skippedContactsPermissionStep: false,
  })),
  setAttPermissionResult: on("SUBMIT.permissions", ({ attPermissionResult = null }) => ({
    attPermissionResult,
  })),
  setIdentityIntroAcknowledged: write({ identityIntroAcknowledged: true }),
  setBirthday: on("SUBMIT.birthday", ({ birthday }) => ({ birthday, birthdayDraft: birthday })),
  setAddress: on("SUBMIT.address", ({ address }) => ({ address })),
  setSsnSubmitted: write({ ssnSubmitted: true }),
  setSelectedConsentResolved: assignChange(
    ({ communicationPreference, ipCtsConsented, ipRelayConsented }) => ({
      ipCtsConsented: ipCtsConsented || communicationPreference === "speaking",
      ipRelayConsented: ipRelayConsented || communicationPreference === "typing",
      completedConsentRoute: null,
    }),
  ),
  setIpCtsConsented: write({ ipCtsConsented: true, completedConsentRoute: "ip-cts" }),
  setIpRelayConsented: write({ ipRelayConsented: true, completedConsentRoute: "ip-relay" }),
  setAssignedNumber: on("ACQUIRE.complete", (event, { assignedNumber }) => ({
    assignedNumber: event.assignedNumber ?? assignedNumber,
  })),
  setWaitlistSubmission: on("SUBMIT.waitlist", ({ name, email }) => ({
    waitlistName: name,
    waitlistEmail: email,
  })),

  setCompletionSuccess: write({ completionReason: "success" }),
  setCompletionWaitlisted: write({ completionReason: "waitlisted" }),
  setCompletionAbandoned: write({ completionReason: "abandoned" }),
  clearCompletionReason: write({ completionReason: null }),
  clearProgressContext: assignChange(({ completionReason }) => ({
    ...INITIAL_ONBOARDING_CONTEXT,
    completionReason,
  })),
  resetProgressContextForDebug: write(INITIAL_ONBOARDING_CONTEXT),

  dismissResumePrompt: write({ resumePromptPending: false }),
  setPostAuthBackBoundaryAddress: write({ postAuthBackBoundary: "address" }),
  clearPostAuthBackBoundary: write({ postAuthBackBoundary: null }),

  clearResumeCheckpoint: write({ resumeCheckpoint: null }),
  setResumeCheckpointNameCapture: checkpoint("name-capture"),
  setResumeCheckpointEmail: checkpoint("email"),
  setResumeCheckpointAccountType: checkpoint("account-type"),
  setResumeCheckpointCommunicationPreference: checkpoint("communication-preference"),
  setResumeCheckpointVoice: checkpoint("voice"),
  setResumeCheckpointAttribution: checkpoint("attribution"),
  setResumeCheckpointPermissions: checkpoint("permissions"),
  setResumeCheckpointVerifyIdentity: checkpoint("verify-identity"),
  setResumeCheckpointBirthday: checkpoint("birthday"),
  setResumeCheckpointAddress: checkpoint("address"),
  setResumeCheckpointSsn: checkpoint("ssn"),
  setResumeCheckpointIpCtsConsent: checkpoint("ip-cts-consent"),
  setResumeCheckpointIpRelayConsent: checkpoint("ip-relay-consent"),
};
