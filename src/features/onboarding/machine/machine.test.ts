/*
 * Drives the real onboarding machine with events and checks the state and context that follow.
 * Tests begin either with a fresh actor or through `resumeWith`, which restores saved answers and
 * passes the resume prompt. The tables pair an input with the expected step, so they also fix the
 * order in which the machine weighs missing answers, country and checkpoint. The attribution store
 * lives outside the actor and is reset before each test.
 */
import { beforeEach, expect, test } from "vitest";
import { type Actor, createActor } from "xstate";
import { onboardingAttributionActions } from "#/src/analytics/registration";
import type { AddressCandidate } from "#/src/features/address/lookup/types";
import { INITIAL_ONBOARDING_CONTEXT } from "./context";
import { onboardingMachine } from "./machine";
import type { OnboardingContext, OnboardingEvent, OnboardingMachineInput } from "./types";

const ADDRESS: AddressCandidate = { formatted: "12 Main St, Springfield, IL 62701, US" };

const run = (input: OnboardingMachineInput = {}) => createActor(onboardingMachine, { input }).start();
/**
 * A plain state is a string, and the only nested one is an object: `{ "acquire-number": "pending"
 * }` becomes "acquire-number.pending".
 */
const stateOf = (actor: Actor<typeof onboardingMachine>) => {
  const { value } = actor.getSnapshot();
  return typeof value === "string" ? value : `acquire-number.${value["acquire-number"]}`;
};
/**
 * The restored `authEntryCompleted` makes `createInitialContext` set `resumePromptPending`, so the
 * actor opens at the prompt. "BEGIN" then lets the resume guards choose the step.
 */
const resumeWith = (context: Partial<OnboardingContext>) => {
  const actor = run({ restoredContext: { authEntryCompleted: true, ...context } });
  expect(stateOf(actor)).toBe("resume-welcome");
  actor.send({ type: "BEGIN" });
  return actor;
};

/** The answers to all questions up to the contacts permission. */
const ANSWERED = {
  name: "Ada Bell",
  email: "ada@example.com",
  communicationPreference: "speaking",
  contactsPermissionResult: "denied",
} as const satisfies Partial<OnboardingContext>;

// The survey guards read this store, so an answer left by one test could change the path of the
// next.
beforeEach(() => {
  onboardingAttributionActions.resetForAccountDeletion();
});

const phone = { countryCode: "US", phoneNumber: "+13125550142" };

// Each pair holds an event and the state right after it, and one actor goes through the whole
// list. Where the state stays the same, the event must not lead away: "BACK" after signing in, or
// "EXIT" while a number is being acquired. "CA" has the service, so a blocked number stays at the
// phone step, while "FR" goes to the waitlist.
test.each<[string, [OnboardingEvent, string][]]>([
  [
    "a typing user in the United States",
    [
      [{ type: "BEGIN" }, "phone"],
      [{ type: "SUBMIT.phoneNumber", ...phone }, "otp"],
      [{ type: "SUBMIT.otp", serverContext: { authEntryCompleted: true } }, "name-capture"],
      [{ type: "BACK" }, "name-capture"],
      [{ type: "SUBMIT.name", name: "Ada Bell" }, "email"],
      [{ type: "SUBMIT.email", email: "ada@example.com" }, "communication-preference"],
      [
        { type: "SUBMIT.communicationPreference", choice: "typing", contactsPermissionResult: "granted" },
        "voice",
      ],
      // The survey comes even if the contacts permission is already granted, and its step skipped.
      [{ type: "SUBMIT.voice", choice: "neutral" }, "attribution"],
      [{ type: "SUBMIT.attribution" }, "verify-identity"],
      [{ type: "BACK" }, "voice"],
      [{ type: "SUBMIT.voice", choice: "neutral" }, "attribution"],
      [{ type: "SUBMIT.attribution" }, "verify-identity"],
      [{ type: "NEXT" }, "birthday"],
      [{ type: "SUBMIT.birthday", birthday: "05/17/1990" }, "address"],
      [{ type: "BACK" }, "birthday"],
      [{ type: "SUBMIT.birthday", birthday: "05/17/1990" }, "address"],
      [{ type: "SUBMIT.address", address: ADDRESS }, "ssn"],
      [{ type: "SUBMIT.ssn", requiredConsent: "ip-relay" }, "ip-relay-consent"],
      [{ type: "SUBMIT.ipRelayConsent" }, "acquire-number.pending"],
      [{ type: "EXIT" }, "acquire-number.pending"],
      [{ type: "ACQUIRE.complete", assignedNumber: "+12125550199" }, "welcome-to-mavu"],
      [{ type: "BACK" }, "welcome-to-mavu"],
      [{ type: "NEXT" }, "complete"],
    ],
  ],
  [
    "a country without the service",
    [
      [{ type: "BEGIN" }, "phone"],
      [{ type: "RESULT.geoPermissionsBlocked", countryCode: "CA", phoneNumber: "+14165550100" }, "phone"],
      [
        { type: "RESULT.geoPermissionsBlocked", countryCode: "FR", phoneNumber: "+33155550100" },
        "acquire-number.waitlist-eligible",
      ],
      [{ type: "SUBMIT.waitlist", name: "Ada", email: "ada@example.com" }, "welcome"],
    ],
  ],
])("walks %s through", (_, steps) => {
  const actor = run();
  expect(stateOf(actor)).toBe("welcome");
  for (const [event, expected] of steps) {
    actor.send(event);
    // The event type is in both arrays only so that a failure shows which step went wrong.
    expect([event.type, stateOf(actor)]).toEqual([event.type, expected]);
  }
});

test("a waitlisted user leaves nothing but the reason and what was sent", () => {
  const actor = resumeWith({ ...ANSWERED, countryCode: "FR" });
  expect(stateOf(actor)).toBe("acquire-number.waitlist-eligible");
  actor.send({ type: "SUBMIT.waitlist", name: "Ada", email: "ada@example.com" });
  // Compares the whole context, so a restored answer that survived would fail the test. Even
  // `countryCode` is back to "US" from "FR".
  expect(actor.getSnapshot().context).toEqual({
    ...INITIAL_ONBOARDING_CONTEXT,
    waitlistName: "Ada",
    waitlistEmail: "ada@example.com",
    completionReason: "waitlisted",
  });
  // The reason outlasts the return to the welcome step, but not the start of a new registration.
  actor.send({ type: "BEGIN" });
  expect(actor.getSnapshot().context.completionReason).toBeNull();
});

// The rows show what takes precedence. An assigned number wins over an unsupported country, and
// that country wins over a checkpoint. The "voice" checkpoint holds even without a name, but
// "email" falls back to the name step. "verify-identity" gives way to the birthday in "CA". The
// last two rows have no checkpoint, so the first missing answer decides: the typing user in the
// United States still lacks the consent, while in "CA" neither SSN nor consent is needed.
test.each<[string, Partial<OnboardingContext>]>([
  ["welcome-to-mavu", { assignedNumber: "+12125550199", countryCode: "FR" }],
  ["acquire-number.waitlist-eligible", { countryCode: "FR", resumeCheckpoint: "birthday" }],
  ["voice", { resumeCheckpoint: "voice" }],
  ["name-capture", { resumeCheckpoint: "email" }],
  ["email", { resumeCheckpoint: "email", name: "Ada" }],
  ["verify-identity", { ...ANSWERED, resumeCheckpoint: "verify-identity" }],
  ["birthday", { ...ANSWERED, resumeCheckpoint: "verify-identity", countryCode: "CA" }],
  ["attribution", { ...ANSWERED, contactsPermissionResult: null }],
  [
    "ip-relay-consent",
    {
      ...ANSWERED,
      communicationPreference: "typing",
      voice: "neutral",
      identityIntroAcknowledged: true,
      birthday: "05/17/1990",
      address: ADDRESS,
      ssnSubmitted: true,
    },
  ],
  [
    "acquire-number.pending",
    {
      ...ANSWERED,
      countryCode: "CA",
      communicationPreference: "typing",
      voice: "neutral",
      birthday: "05/17/1990",
      address: ADDRESS,
    },
  ],
])("goes on at %s", (expected, context) => {
  expect(stateOf(resumeWith(context))).toBe(expected);
});

test("an address step reached over a known birthday has no way back", () => {
  const actor = resumeWith({ ...ANSWERED, identityIntroAcknowledged: true, birthday: "05/17/1990" });
  expect(stateOf(actor)).toBe("address");
  // `can` asks whether the event would be accepted without sending it, so the actor stays where it
  // is.
  expect(actor.getSnapshot().can({ type: "BACK" })).toBe(false);
  // With the checkpoint the same step is reached although the birthday is still missing.
  expect(stateOf(resumeWith({ ...ANSWERED, resumeCheckpoint: "address" }))).toBe("address");
});

// The first row sends a consent that doesn't fit the speaking user, so the country's rule asks for
// "ip-cts" instead. If the server says nothing, the country decides as well: consent in the United
// States, none in "CA". An explicit null skips the consent step even in the United States.
test.each<[string, OnboardingEvent & { type: "SUBMIT.ssn" }, Partial<OnboardingContext>]>([
  ["ip-cts-consent", { type: "SUBMIT.ssn", requiredConsent: "ip-relay" }, {}],
  ["ip-cts-consent", { type: "SUBMIT.ssn" }, {}],
  ["ip-relay-consent", { type: "SUBMIT.ssn" }, { communicationPreference: "typing" }],
  ["acquire-number.pending", { type: "SUBMIT.ssn", requiredConsent: null }, {}],
  ["acquire-number.pending", { type: "SUBMIT.ssn" }, { countryCode: "CA" }],
])("after the digits comes %s", (expected, event, context) => {
  const actor = resumeWith({ ...ANSWERED, resumeCheckpoint: "ssn", ...context });
  actor.send(event);
  expect(stateOf(actor)).toBe(expected);
  // Only the null row records the consent as given. In "CA" the step is passed too, but the flag
  // stays false.
  expect(actor.getSnapshot().context.ipCtsConsented).toBe(event.requiredConsent === null);
});

test("another kind of service asks for its own consent; the same one doesn't", () => {
  const actor = resumeWith({
    ...ANSWERED,
    resumeCheckpoint: "communication-preference",
    ssnSubmitted: true,
    ipCtsConsented: true,
  });
  // The null is sent on purpose: it has to replace the restored "denied" and not fall back to it.
  actor.send({ type: "SUBMIT.communicationPreference", choice: "speaking", contactsPermissionResult: null });
  expect(actor.getSnapshot().context).toMatchObject({
    ssnSubmitted: true,
    ipCtsConsented: true,
    contactsPermissionResult: null,
  });
  actor.send({ type: "BACK" });
  // Differs from the stored "speaking", so the SSN has to be sent again as well.
  actor.send({ type: "SUBMIT.communicationPreference", choice: "typing" });
  expect(actor.getSnapshot().context).toMatchObject({ ssnSubmitted: false, ipCtsConsented: false });
});

test("a different number signs in without the address of the account before", () => {
  const actor = resumeWith({
    ...ANSWERED,
    identityIntroAcknowledged: true,
    birthday: "05/17/1990",
    address: ADDRESS,
    ssnSubmitted: true,
    ipCtsConsented: true,
  });
  // These two events lead back to the phone step, where another number can be entered.
  actor.send({ type: "RESULT.voip" });
  actor.send({ type: "RETRY" });
  expect(stateOf(actor)).toBe("phone");
  actor.send({ type: "SUBMIT.phoneNumber", ...phone });
  // The server sends no address, and `mergeServerContext` then sets null instead of keeping the
  // restored one. Answers such as the communication preference stay, so the address is the first
  // one missing.
  actor.send({
    type: "SUBMIT.otp",
    serverContext: { name: "Bo Reed", email: "bo@example.com", birthday: "01/02/1980" },
  });
  expect(stateOf(actor)).toBe("address");
  expect(actor.getSnapshot().context.address).toBeNull();
});

test("a start over after a revoked number keeps only progress that belongs to it", () => {
  const serverContext = { authEntryCompleted: true, revokedReEnrollmentResume: true, assignedNumber: "" };
  const restored = { ...ANSWERED, authEntryCompleted: true, nameDraft: "Ada B" };
  // Only the restored part varies; the server reports a revoked number both times.
  const contextOf = (restoredContext: Partial<OnboardingContext>) =>
    run({ serverContext, restoredContext }).getSnapshot().context;
  // Without `revokedReEnrollmentActive` the saved progress belongs to the earlier registration and
  // is dropped, drafts included. With it the name and email stand, although the server context
  // doesn't contain them.
  expect(contextOf(restored)).toMatchObject({ name: "", email: "", nameDraft: "" });
  expect(contextOf({ ...restored, revokedReEnrollmentActive: true })).toMatchObject({
    name: ANSWERED.name,
    email: ANSWERED.email,
    nameDraft: "Ada B",
  });
});

test("an answer that the server doesn't vouch for goes back to being a draft", () => {
  // The server confirms only the name. The email has no draft of its own, so the restored answer
  // becomes the draft. "13/45/2000" has full length but isn't a date, so it isn't kept even as a
  // draft. The consent route is dropped because `ipCtsConsented` isn't set.
  const { context } = run({
    serverContext: { authEntryCompleted: true, name: "Ada Bell" },
    restoredContext: { ...ANSWERED, birthday: "13/45/2000", completedConsentRoute: "ip-cts" },
  }).getSnapshot();
  expect(context).toMatchObject({
    name: "Ada Bell",
    email: "",
    emailDraft: ANSWERED.email,
    birthday: "",
    birthdayDraft: "",
    completedConsentRoute: null,
  });
});

// Nothing records the acknowledgement here, so it is concluded from progress. The "address"
// checkpoint comes after the introduction, "voice" doesn't. A restored birthday is enough without
// a server context, but an empty server context doesn't confirm it.
test.each<[boolean, OnboardingMachineInput]>([
  [true, { restoredContext: { resumeCheckpoint: "address" } }],
  [false, { restoredContext: { resumeCheckpoint: "voice" } }],
  [true, { restoredContext: { birthday: "01/01/1990" } }],
  [false, { restoredContext: { birthday: "01/01/1990" }, serverContext: {} }],
  [false, {}],
])("has passed the identity introduction: %s", (expected, input) => {
  expect(run(input).getSnapshot().context.identityIntroAcknowledged).toBe(expected);
});

test("testers start over from anywhere", () => {
  const actor = resumeWith({ ...ANSWERED, birthday: "05/17/1990" });
  actor.send({ type: "DEBUG.reset" });
  expect(stateOf(actor)).toBe("welcome");
  // Not even a completion reason may be left, unlike after the waitlist.
  expect(actor.getSnapshot().context).toEqual(INITIAL_ONBOARDING_CONTEXT);
});
