/*
 * Defines the seeding and clearing actions for calls and live transcripts, with the words for
 * their buttons and the function to run. The same entries are exported twice: grouped for display,
 * and flat for lookup by key.
 */
import type { DbRepos } from "#/src/db/provider";
import {
  clearAllCalls,
  clearAllLiveTranscripts,
  seedBulkCalls,
  seedBulkLiveTranscripts,
  seedHugeCallTranscript,
  seedLong3WayCallTranscript,
  seedLongCallTranscript,
  seedLongLiveTranscript,
} from "./seeding";

/**
 * The repositories and the user id arrive together in one object, so a runner can be passed
 * directly or spread with extra options.
 */
type Seeding = (repos: DbRepos & { userId: string }) => Promise<void>;

interface SeedAction {
  title: string;
  cta: "Create" | "Clear";
  run: Seeding;
}

/**
 * Checking with satisfies keeps the literal keys, which SeedKey is built from; annotating the type
 * as a Record would widen them to string.
 */
const CALLS = {
  "long-call": {
    title: "Create long single-call transcript (30 messages)",
    cta: "Create",
    run: seedLongCallTranscript,
  },
  "long-3way-call": {
    title: "Create long 3-way call (30 messages, 3 speakers)",
    cta: "Create",
    run: seedLong3WayCallTranscript,
  },
  "huge-call": {
    title: "Create huge single-call transcript (10,000 messages)",
    cta: "Create",
    // count comes after the spread, so it would win over a field of that name in repos.
    run: (repos) => seedHugeCallTranscript({ ...repos, count: 10_000 }),
  },
  "bulk-1k-calls": {
    title: "Create 1,000 calls",
    cta: "Create",
    run: (repos) => seedBulkCalls({ ...repos, count: 1000 }),
  },
  "bulk-10k-calls": {
    title: "Create 10,000 calls",
    cta: "Create",
    run: (repos) => seedBulkCalls({ ...repos, count: 10_000 }),
  },
  "clear-calls": { title: "Clear all calls", cta: "Clear", run: clearAllCalls },
} satisfies Record<string, SeedAction>;

const LIVE_TRANSCRIPTS = {
  "long-lt": {
    title: "Create long live transcript (20 messages)",
    cta: "Create",
    run: seedLongLiveTranscript,
  },
  "bulk-1k-lt": {
    title: "Create 1,000 live transcripts",
    cta: "Create",
    run: (repos) => seedBulkLiveTranscripts({ ...repos, count: 1000 }),
  },
  "bulk-10k-lt": {
    title: "Create 10,000 live transcripts",
    cta: "Create",
    run: (repos) => seedBulkLiveTranscripts({ ...repos, count: 10_000 }),
  },
  "clear-lt": { title: "Clear all live transcripts", cta: "Clear", run: clearAllLiveTranscripts },
} satisfies Record<string, SeedAction>;

export type SeedKey = keyof typeof CALLS | keyof typeof LIVE_TRANSCRIPTS;

/**
 * Partial, because a group holds only its own share of the keys.
 */
export const SEED_GROUPS: readonly { title: string; actions: Partial<Record<SeedKey, SeedAction>> }[] = [
  { title: "Calls", actions: CALLS },
  { title: "Live Transcribe", actions: LIVE_TRANSCRIPTS },
];

/**
 * The Record type demands an entry for every SeedKey. Keys must differ between the two groups, or
 * the live transcript action would replace the call action here.
 */
export const SEED_ACTIONS: Record<SeedKey, SeedAction> = { ...CALLS, ...LIVE_TRANSCRIPTS };
