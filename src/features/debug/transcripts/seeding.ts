import type { CallsRepo } from "#/src/db/repos/calls";
import type { LtMessagesRepo, LtSessionsRepo } from "#/src/db/repos/live-transcribe";
import type { MessagesRepo } from "#/src/db/repos/messages";
import type { CallMessageRow, CallRow } from "#/src/db/schema";
import { randomUUID } from "#/src/platform/random-uuid";

interface CallRepos {
  callsRepo: CallsRepo;
  messagesRepo: MessagesRepo;
  userId: string;
}

interface LiveRepos {
  ltSessionsRepo: LtSessionsRepo;
  ltMessagesRepo: LtMessagesRepo;
  userId: string;
}

const MINUTE = 60_000;
const LONG_CALL_MESSAGES = 30;
const LONG_LIVE_MESSAGES = 20;
const KEYPAD_TONE_CHANCE = 0.15;
const THREE_WAY_TITLE = "Mum, Dr. Okonkwo";
const THREE_WAY_NUMBER = "+12065550139";
const FILLER = [
  "Lorem ipsum dolor sit amet.",
  "Sed ut perspiciatis unde omnis iste natus error.",
  "Ut enim ad minim veniam, quis nostrud exercitation ullamco fugit.",
  "Duis aute irure dolor in reprehenderit in voluptate velit esse cillum dolore.",
] as const;

const below = (limit: number) => Math.floor(Math.random() * limit);
const pickText = () => FILLER[below(FILLER.length)] ?? FILLER[0];
const randomDigit = () => String(below(10));
const randomNumber = () => `+1206555014${below(9)}`;
const unixSeconds = (date: Date) => Math.floor(date.getTime() / 1000);
const minutesAfter = (start: Date, minutes: number) => new Date(start.getTime() + minutes * MINUTE);
const minutesAgo = (minutes: number) => minutesAfter(new Date(), -minutes);

const seededCall = (userId: string, start: Date, end: Date, more?: Partial<CallRow>): CallRow => ({
  uid: randomUUID(),
  userUid: userId,
  withNumber: randomNumber(),
  callSid: randomUUID(),
  startTime: unixSeconds(start),
  endTime: unixSeconds(end),
  transcriptsAvailable: 1,
  ...more,
});

const seededMessage = (
  call: CallRow,
  { userId, at, dtmf = false }: { userId: string; at: Date; dtmf?: boolean },
): CallMessageRow => ({
  uid: randomUUID(),
  callUid: call.uid,
  dtmf: dtmf ? 1 : 0,
  text: dtmf ? randomDigit() : pickText(),
  userId,
  createdAt: unixSeconds(at),
});

interface Conversation {
  userId: string;
  /** They take turns, in this order. */
  speakers: readonly string[];
  /** The user's message that is a keypad tone in any case. */
  toneAt: number;
  call?: Partial<CallRow>;
}

async function seedConversation(
  { callsRepo, messagesRepo }: CallRepos,
  { userId, speakers, toneAt, call: more }: Conversation,
): Promise<void> {
  const start = minutesAgo(1);
  const call = seededCall(userId, start, minutesAfter(start, LONG_CALL_MESSAGES), more);
  await callsRepo.save(call);
  await messagesRepo.saveBatch(
    Array.from({ length: LONG_CALL_MESSAGES }, (_, index) => {
      const speaker = speakers[index % speakers.length] ?? userId;
      const dtmf = speaker === userId && (index === toneAt || Math.random() < KEYPAD_TONE_CHANCE);
      return seededMessage(call, { userId: speaker, at: minutesAfter(start, index), dtmf });
    }),
  );
}

export const seedLongCallTranscript = (repos: CallRepos) =>
  seedConversation(repos, { userId: repos.userId, speakers: [randomUUID(), repos.userId], toneAt: 5 });

export const seedLong3WayCallTranscript = (repos: CallRepos) =>
  seedConversation(repos, {
    userId: repos.userId,
    speakers: [repos.userId, randomUUID(), randomUUID()],
    toneAt: 6,
    call: { title: THREE_WAY_TITLE, withNumber: THREE_WAY_NUMBER },
  });

export async function seedHugeCallTranscript({
  callsRepo,
  messagesRepo,
  userId,
  count,
}: CallRepos & { count: number }): Promise<void> {
  const start = minutesAgo(count);
  const speakers = [randomUUID(), userId];
  const call = seededCall(userId, start, minutesAfter(start, count), {
    title: `Huge call transcript (${count} messages)`,
  });
  await callsRepo.save(call);
  await messagesRepo.saveBatch(
    Array.from({ length: count }, (_, index) =>
      seededMessage(call, { userId: speakers[index % 2] ?? userId, at: minutesAfter(start, index) }),
    ),
  );
}

export async function seedBulkCalls({
  callsRepo,
  messagesRepo,
  userId,
  count,
}: CallRepos & { count: number }): Promise<void> {
  const now = new Date();
  const calls = Array.from({ length: count }, (_, index) =>
    seededCall(userId, minutesAfter(now, -index - 1), minutesAfter(now, -index)),
  );
  await callsRepo.saveBatch(calls);
  await messagesRepo.saveBatch(
    calls.map((call, index) =>
      seededMessage(call, { userId, at: minutesAfter(now, -index), dtmf: index % 10 === 0 }),
    ),
  );
}

export const clearAllCalls = ({ callsRepo, userId }: Pick<CallRepos, "callsRepo" | "userId">) =>
  callsRepo.deleteAll(userId);

interface LiveTranscript {
  start: Date;
  /** They take turns, a minute each. */
  speakers: readonly string[];
}

async function seedLiveTranscripts(
  { ltSessionsRepo, ltMessagesRepo, userId }: LiveRepos,
  transcripts: readonly LiveTranscript[],
): Promise<void> {
  const seeded = transcripts.map(({ start, speakers }) => {
    const session = { uid: randomUUID(), userId, createdAt: unixSeconds(start) };
    const lines = speakers.map((speaker, index) => ({
      uid: randomUUID(),
      sessionUid: session.uid,
      text: pickText(),
      userId: speaker,
      createdAt: unixSeconds(minutesAfter(start, index)),
    }));
    return { session, lines };
  });
  await ltSessionsRepo.saveBatch(seeded.map(({ session }) => session));
  await ltMessagesRepo.saveBatch(seeded.flatMap(({ lines }) => lines));
}

export function seedLongLiveTranscript(repos: LiveRepos): Promise<void> {
  const other = randomUUID();
  const speakers = Array.from({ length: LONG_LIVE_MESSAGES }, (_, index) =>
    index % 2 === 0 ? repos.userId : other,
  );
  return seedLiveTranscripts(repos, [{ start: minutesAgo(LONG_LIVE_MESSAGES), speakers }]);
}

export function seedBulkLiveTranscripts({ count, ...repos }: LiveRepos & { count: number }): Promise<void> {
  const now = new Date();
  const speakers = [repos.userId];
  return seedLiveTranscripts(
    repos,
    Array.from({ length: count }, (_, index) => ({ start: minutesAfter(now, -index), speakers })),
  );
}

export const clearAllLiveTranscripts = ({
  ltSessionsRepo,
  userId,
}: Pick<LiveRepos, "ltSessionsRepo" | "userId">) => ltSessionsRepo.deleteAll(userId);
