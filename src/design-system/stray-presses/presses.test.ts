import { afterAll, afterEach, beforeAll, expect, it, vi } from "vitest";
import { beginPress, isPressInDoubt, screenHasChanged } from "./presses";

const BUTTON = { x: 206, y: 780 };

beforeAll(() => void vi.useFakeTimers());
// So much later, the next test's first press can't count as a repetition.
afterEach(() => void vi.advanceTimersByTime(10_000));
afterAll(() => void vi.useRealTimers());

/** Which buttons react to a press: none, only those without serious consequences, or all. */
function press({ x, y } = BUTTON): "nothing" | "little" | "all" {
  if (beginPress({ x, y })) return "nothing";
  return isPressInDoubt() ? "little" : "all";
}

it.each([
  { name: "a double press", after: [200], hits: ["nothing"] },
  { name: "a finger that isn't sure", after: [300, 700, 1000], hits: ["nothing", "little", "little"] },
  { name: "a press that was meant", after: [2600], hits: ["all"] },
  { name: "a press beside it", after: [200], place: { x: 120, y: 780 }, hits: ["all"] },
])("once the screen has changed, $name reaches $hits", ({ after, place, hits }) => {
  press();
  screenHasChanged();
  const reached = after.map((ms) => {
    vi.advanceTimersByTime(ms);
    return press(place);
  });
  expect(reached).toEqual(hits);
});

it("doubts a press for as long as whoever asks needs to", () => {
  press();
  screenHasChanged();
  vi.advanceTimersByTime(1200);
  press();
  expect([isPressInDoubt(), isPressInDoubt(1000)]).toEqual([true, false]);
});

it("lets a key be pressed as fast as one can, as long as it stays where it is", () => {
  expect([1, 2, 3, 4].map(() => press())).toEqual(["all", "all", "all", "all"]);
});

it("lets a key be pressed twice also after the phone's clock was set back", () => {
  press();
  screenHasChanged();
  vi.setSystemTime(Date.now() - 3_600_000);
  vi.advanceTimersByTime(5000);
  expect([press(), press()]).toEqual(["all", "all"]);
});

it("doubts each press that follows a change anew", () => {
  press();
  screenHasChanged();
  vi.advanceTimersByTime(2000);
  press();
  screenHasChanged();
  vi.advanceTimersByTime(2000);
  expect(press()).toBe("little");
});
