/*
 * Lists the onboarding steps a debug warp can open and, for each, the events that bring a fresh
 * registration there and the state it must end in. The steps of the speaking path are prefixes of
 * one long chain; those of the typing path and the RESULT outcomes have lists of their own. Labels
 * and groups are for display, and the last export sorts the targets under their groups.
 */
import type { OnboardingEvent } from "#/src/features/onboarding";

const WARP_TARGET_GROUPS = [
  { id: "start", label: "Start", summary: "Entry points and first-run surfaces." },
  { id: "auth-entry", label: "Auth entry", summary: "Phone, OTP, name, and email capture." },
  { id: "profile", label: "Profile", summary: "Personalization and identity basics." },
  {
    id: "permissions",
    label: "Permissions",
    summary: "Attribution survey and device permission prompt rehearsal.",
  },
  { id: "compliance", label: "Compliance", summary: "Identity, E911, SSN, and consent gates." },
  { id: "outcomes", label: "Outcomes", summary: "Blocked paths and acquire-number results." },
  { id: "completion", label: "Completion", summary: "Success celebration and post-flow handoff." },
] as const;

export type WarpTargetGroup = (typeof WARP_TARGET_GROUPS)[number];

/**
 * The order counts: targets keep it inside their group, and the tests warp through it from first
 * to last. A new id also needs an entry in WARP_SEQUENCES, or the record there doesn't compile.
 */
export const WARP_TARGETS = [
  "welcome",
  "phone",
  "otp",
  "name-capture",
  "email",
  "communication-preference",
  "voice",
  "attribution",
  "permissions",
  "verify-identity",
  "birthday",
  "address",
  "ssn",
  "ip-cts-consent",
  "ip-relay-consent",
  "acquire-number.pending",
  "acquire-number.error",
  "acquire-number.vpn",
  "acquire-number.country-not-supported",
  "acquire-number.voip",
  "acquire-number.waitlist-eligible",
  "welcome-to-mavu",
  "complete",
] as const;

export type WarpTargetId = (typeof WARP_TARGETS)[number];

interface WarpSequence {
  label: string;
  /** Where the label is too long for a button. */
  shortLabel?: string;
  /**
   * Tied to the ids above, so a misspelt group doesn't compile instead of dropping out of the
   * grouped list unnoticed.
   */
  group: WarpTargetGroup["id"];
  /**
   * Set on the six acquire-number targets and left out elsewhere, never false.
   */
  isOutcome?: true;
  /** Sent one after the other to a registration that has just begun. */
  events: readonly OnboardingEvent[];
  /** The machine's state at their end. */
  matches: string | { "acquire-number": string };
}

export const WARP_NAME = "Robin Example";
export const WARP_EMAIL = "robin@mavu.test";

export const RESET_WARP_EVENT: OnboardingEvent = { type: "DEBUG.reset" };

/**
 * Five events, from the welcome step to the question of preference. The phone and code events
 * carry no values, while name and email do.
 */
const untilPreference: OnboardingEvent[] = [
  { type: "BEGIN" },
  { type: "SUBMIT.phoneNumber" },
  { type: "SUBMIT.otp" },
  { type: "SUBMIT.name", name: WARP_NAME },
  { type: "SUBMIT.email", email: WARP_EMAIL },
];
/**
 * The choice splits the path: speaking goes straight on, while typing puts the voice step in
 * between and ends at the IP Relay consent instead of the IP CTS one.
 */
const speaking: OnboardingEvent[] = [{ type: "SUBMIT.communicationPreference", choice: "speaking" }];
const typing: OnboardingEvent[] = [{ type: "SUBMIT.communicationPreference", choice: "typing" }];
const voice: OnboardingEvent[] = [{ type: "SUBMIT.voice", choice: "feminine" }];
/** The first is taken only where the survey was asked for. */
const untilConsent: OnboardingEvent[] = [
  { type: "SUBMIT.attribution" },
  { type: "SUBMIT.permissions", result: "granted" },
  { type: "NEXT" },
  { type: "SUBMIT.birthday", birthday: "01/01/1990" },
  { type: "SUBMIT.address", address: { formatted: "100 Main Street, Springfield, IL 62701", country: "US" } },
  { type: "SUBMIT.ssn" },
];
/**
 * Consent leads to the pending acquisition, its completion to the celebration, and NEXT to the
 * end.
 */
const untilEnd: OnboardingEvent[] = [
  { type: "SUBMIT.consent" },
  { type: "ACQUIRE.complete" },
  { type: "NEXT" },
];

/**
 * Fifteen events: 1 to 5 lead to the preference, 6 chooses speaking, 7 to 12 go on to the consent,
 * 13 to 15 to the end. An event added or taken out shifts the counts after it in WARP_SEQUENCES.
 */
const chain = [...untilPreference, ...speaking, ...untilConsent, ...untilEnd];
/**
 * first(7) ends with SUBMIT.attribution and so stands at permissions. Where no survey was asked
 * for, that event is passed over and the state is the same.
 */
const first = (count: number) => chain.slice(0, count);
/**
 * XState gives a nested state as an object, so the pending step is { "acquire-number": "pending"
 * }, while its target id is the text "acquire-number.pending".
 */
const acquisition = (child: string) => ({ "acquire-number": child });

/**
 * The five RESULT outcomes need no path: one event takes a fresh registration there. The IP Relay
 * consent takes 5 + 1 + 1 + 6 = 13 events, one more than IP CTS, because of the voice step.
 */
export const WARP_SEQUENCES: Record<WarpTargetId, WarpSequence> = {
  welcome: { label: "Welcome", group: "start", events: [], matches: "welcome" },
  phone: { label: "Phone", group: "auth-entry", events: first(1), matches: "phone" },
  otp: { label: "OTP", group: "auth-entry", events: first(2), matches: "otp" },
  "name-capture": {
    label: "Name capture",
    shortLabel: "Name",
    group: "auth-entry",
    events: first(3),
    matches: "name-capture",
  },
  email: { label: "Email", group: "auth-entry", events: first(4), matches: "email" },
  "communication-preference": {
    label: "Communication preference",
    group: "profile",
    events: first(5),
    matches: "communication-preference",
  },
  voice: { label: "Voice", group: "profile", events: [...untilPreference, ...typing], matches: "voice" },
  attribution: { label: "Attribution", group: "permissions", events: first(6), matches: "attribution" },
  permissions: { label: "Permissions", group: "permissions", events: first(7), matches: "permissions" },
  "verify-identity": {
    label: "Verify identity",
    group: "compliance",
    events: first(8),
    matches: "verify-identity",
  },
  birthday: { label: "Birthday", group: "compliance", events: first(9), matches: "birthday" },
  address: { label: "Address", group: "compliance", events: first(10), matches: "address" },
  ssn: { label: "SSN", group: "compliance", events: first(11), matches: "ssn" },
  "ip-cts-consent": {
    label: "IP CTS consent",
    shortLabel: "IP CTS",
    group: "compliance",
    events: first(12),
    matches: "ip-cts-consent",
  },
  "ip-relay-consent": {
    label: "IP Relay consent",
    shortLabel: "IP Relay",
    group: "compliance",
    events: [...untilPreference, ...typing, ...voice, ...untilConsent],
    matches: "ip-relay-consent",
  },
  "acquire-number.pending": {
    label: "Acquire: pending",
    shortLabel: "Pending",
    group: "outcomes",
    isOutcome: true,
    events: first(13),
    matches: acquisition("pending"),
  },
  "acquire-number.error": {
    label: "Outcome: error",
    shortLabel: "Error",
    group: "outcomes",
    isOutcome: true,
    events: [{ type: "RESULT.error" }],
    matches: acquisition("error"),
  },
  "acquire-number.vpn": {
    label: "Outcome: VPN",
    shortLabel: "VPN",
    group: "outcomes",
    isOutcome: true,
    events: [{ type: "RESULT.vpn" }],
    matches: acquisition("vpn"),
  },
  "acquire-number.country-not-supported": {
    label: "Outcome: country not supported",
    shortLabel: "Country blocked",
    group: "outcomes",
    isOutcome: true,
    events: [{ type: "RESULT.countryNotSupported" }],
    matches: acquisition("country-not-supported"),
  },
  "acquire-number.voip": {
    label: "Outcome: VoIP",
    shortLabel: "VoIP",
    group: "outcomes",
    isOutcome: true,
    events: [{ type: "RESULT.voip" }],
    matches: acquisition("voip"),
  },
  "acquire-number.waitlist-eligible": {
    label: "Outcome: waitlist eligible",
    shortLabel: "Waitlist eligible",
    group: "outcomes",
    isOutcome: true,
    events: [{ type: "RESULT.waitlistEligible" }],
    matches: acquisition("waitlist-eligible"),
  },
  "welcome-to-mavu": {
    label: "Welcome to Mavu",
    shortLabel: "Celebration",
    group: "completion",
    events: first(14),
    matches: "welcome-to-mavu",
  },
  complete: {
    label: "Complete (via welcome-to-mavu)",
    shortLabel: "Complete",
    group: "completion",
    events: chain,
    matches: "complete",
  },
};

/**
 * "acquire-number.vpn" gives "VPN"; "phone" has no short label and gives "Phone".
 */
export const warpLabel = (target: WarpTargetId): string =>
  WARP_SEQUENCES[target].shortLabel ?? WARP_SEQUENCES[target].label;

/**
 * Worked out once, on loading. The profile group, for example, gets communication-preference and
 * voice. A group without targets would stay in the list, with an empty array.
 */
export const GROUPED_WARP_TARGETS = WARP_TARGET_GROUPS.map((group) => ({
  group,
  targets: WARP_TARGETS.filter((target) => WARP_SEQUENCES[target].group === group.id),
}));
