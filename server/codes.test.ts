import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { type Chance, oneOf, playStories, Story, VirtualTime } from "../harness/stories";
import { Codes } from "./codes";

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;
const NUMBER = "+12125550123";
const NETWORKS = ["the owner's", "a café's", ...Array.from({ length: 40 }, (_, index) => `bot ${index}`)];

const time = new VirtualTime();
beforeAll(() => time.install());
afterAll(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const answerOf = (codes: Codes, network: string, given: string, number = NUMBER) => {
  try {
    codes.check(number, network, given);
    return "right";
  } catch (error) {
    return (error as { body?: { code?: string } }).body?.code;
  }
};

/** Strangers ask for codes and guess at them; meanwhile the owner signs in, once in a while. */
type Step = { afterMs: number; times: number; network: string } & (
  | { what: "ask" | "guess" }
  | { what: "sign in"; typingMs: number }
);

const invent = (chance: Chance): Step[] => {
  const pace = oneOf([1000, MINUTE_MS, 30 * MINUTE_MS], chance());
  return Array.from({ length: 60 }, () => ({
    afterMs: chance() * pace,
    times: Math.ceil(chance() ** 3 * 50),
    network: oneOf(NETWORKS, chance() ** 2),
    what: oneOf(["ask", "guess", "guess", "sign in"] as const, chance()),
    typingMs: chance() * 2 * MINUTE_MS,
  }));
};

async function play(seed: number, steps: Step[]): Promise<Story> {
  const story = new Story(seed, time);
  const codes = new Codes();
  let newest = "";
  let guesses: { at: number; network: string }[] = [];
  const ask = (network: string) => {
    newest = codes.ask(NUMBER, network) ?? newest;
  };
  const guess = (network: string) => {
    const wrong = String((Number(newest.slice(0, 4)) + 1) % 10_000).padStart(4, "0");
    if (answerOf(codes, network, wrong) === "INVALID_OTP") guesses.push({ at: time.now, network });
  };
  /** Signs in as the owner does, who types the code of the newest message and follows what the app says. */
  const signIn = async (network: string, typingMs: number) => {
    for (let message = 1; message <= 2; message++) {
      ask(network);
      await time.pass(typingMs);
      for (let end = 4; end <= newest.length; end += 4) {
        const answer = answerOf(codes, network, newest.slice(0, end));
        if (answer === "right") return;
        if (answer !== "LONG_OTP_INCOMPLETE") break;
      }
    }
    story.wrong("The owner is kept out");
  };

  for (const step of steps) {
    await time.pass(step.afterMs);
    story.tell(`${step.what}, from ${step.network}, ${step.times} times`);
    if (step.what === "sign in") {
      // Strangers go on while the owner types.
      time.after(step.typingMs / 2, () => {
        for (let act = 0; act < step.times; act++) (act % 3 ? guess : ask)(oneOf(NETWORKS, act / 50));
      });
      await signIn(step.network, step.typingMs);
      guesses = [];
    } else for (let act = 0; act < step.times; act++) (step.what === "ask" ? ask : guess)(step.network);

    guesses = guesses.filter(({ at }) => time.now - at < DAY_MS);
    if (guesses.length > 20) story.wrong(`${guesses.length} of 10,000 codes were tried within a day`);
  }
  return story;
}

it("lets the owner in and nobody else, whatever strangers do", () => playStories(50, { invent, play }));

it("lets nobody flood a number with messages: the last one still holds", () => {
  const codes = new Codes();
  const messages: string[] = [];
  for (const end = time.now + DAY_MS; time.now < end; time.now += 6 * MINUTE_MS) {
    const code = codes.ask(NUMBER, oneOf(NETWORKS, Math.random()));
    if (code) messages.push(code);
  }
  expect(messages.length).toBeLessThan(45);
  expect(answerOf(codes, "the owner's", messages.at(-1) ?? "")).toBe("right");
});

it("gives nobody a better chance who guesses at many numbers", () => {
  const codes = new Codes("4242");
  const tried = Array.from({ length: 200 }, (_, index) => {
    const number = `+1212555${1000 + index}`;
    codes.ask(number, "home");
    return answerOf(codes, "home", "0000", number);
  });
  expect(tried.filter((answer) => answer === "INVALID_OTP")).toHaveLength(30);
  expect(codes.ask("+12125550177", "home")).toHaveLength(12);
  expect(codes.ask("+12125550177", "elsewhere")).toHaveLength(12);
  expect(codes.ask("+12125550178", "elsewhere")).toBe("4242");
});

it("gives nobody a better chance who guesses a little each day", () => {
  const codes = new Codes();
  let tried = 0;
  for (let day = 0; day < 90; day++, time.now += DAY_MS) {
    codes.ask(NUMBER, "home");
    for (let guess = 0; guess < 10; guess++) if (answerOf(codes, "home", "wrong") === "INVALID_OTP") tried++;
  }
  expect(tried).toBeLessThanOrEqual(20);
});
