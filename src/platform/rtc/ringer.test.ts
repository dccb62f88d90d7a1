import { expect, it, vi } from "vitest";
import { ringer } from "../ringer";
import { ring, useRingerStore } from "./ringer";

it("shows and buzzes a call whose sound the phone can't play", () => {
  vi.spyOn(ringer, "play").mockImplementation(() => {
    throw new Error("no player");
  });
  const buzz = vi.spyOn(ringer, "buzz");
  const draw = vi.fn();
  useRingerStore.subscribe(draw);
  ring({ callId: "1", number: "+14155550121", answer: vi.fn(), decline: vi.fn() });
  expect(buzz).toHaveBeenCalled();
  expect(draw).toHaveBeenCalled();
});
