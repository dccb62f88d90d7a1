import { beforeEach, expect, it, vi } from "vitest";
import { createWaitPace, waitMessageAt } from "./wait-pace";

let said: (string | undefined)[];
let isAsking: boolean;
let pace: ReturnType<typeof createWaitPace>;

beforeEach(() => {
  vi.useFakeTimers();
  said = [];
  isAsking = false;
  pace = createWaitPace({
    onDue: (turn) => said.push(waitMessageAt(turn, "first", ["a", "b"])),
    onAskingChange: (asking) => {
      isAsking = asking;
    },
  });
});

const typeFor = (seconds: number) => {
  for (let second = 0; second < seconds; second++) {
    pace.typed("Some words");
    vi.advanceTimersByTime(1000);
  }
};

it("asks for patience while a long reply is typed, over and over", () => {
  typeFor(2);
  expect(said).toEqual([]);
  typeFor(42);
  expect(said).toEqual(["first", "a", "b", "a", "b"]);
  expect(isAsking).toBe(true);
});

it("falls silent when the typing stops, and goes on with it", () => {
  typeFor(4);
  vi.advanceTimersByTime(60_000);
  expect(said).toEqual(["first"]);
  expect(isAsking).toBe(false);
  typeFor(4);
  expect(said).toEqual(["first", "a"]);
});

it("begins anew after a message is sent", () => {
  typeFor(4);
  pace.typed("");
  expect(isAsking).toBe(false);
  vi.advanceTimersByTime(60_000);
  typeFor(4);
  expect(said).toEqual(["first", "first"]);
});
