// @vitest-environment jsdom
import { act, cleanup, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { VectorPlayerProps } from "#/src/platform/vector-player";

const player = vi.hoisted(() => vi.fn<(props: VectorPlayerProps) => null>(() => null));
vi.mock("#/src/platform/vector-player", () => ({ VectorPlayer: player }));

import { LottieView } from "./lottie-view";

beforeEach(() => player.mockClear());
afterEach(() => {
  cleanup();
  globalThis.__phone.window.reset();
});

it("plays once, as decoration", () => {
  const onAnimationFinish = vi.fn();
  render(<LottieView source={{}} onAnimationFinish={onAnimationFinish} />);
  expect(player.mock.lastCall?.[0]).toMatchObject({ autoPlay: true, loop: false, "aria-hidden": true });
  expect(onAnimationFinish).not.toHaveBeenCalled();
});

it("stands still under reduced motion, and tells at once that it has ended", () => {
  const onAnimationFinish = vi.fn();
  const { rerender } = render(<LottieView source={{}} loop onAnimationFinish={onAnimationFinish} />);
  act(() => globalThis.__phone.window.set({ reduceMotion: true }));
  expect(player.mock.lastCall?.[0]).toMatchObject({ progress: 1, autoPlay: false, loop: false });
  expect(player.mock.lastCall?.[0].onAnimationFinish).toBeUndefined();

  player.mockClear();
  rerender(
    <LottieView
      source={{}}
      reducedMotionPoster={{ uri: "poster.png" }}
      accessibilityLabel="A tick"
      onAnimationFinish={onAnimationFinish}
    />,
  );
  expect(player).not.toHaveBeenCalled();
  expect(screen.getByRole("img", { name: "A tick" })).toBeTruthy();
  expect(onAnimationFinish.mock.calls).toEqual([[false]]);
});
