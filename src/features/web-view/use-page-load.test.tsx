// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { expect, it } from "vitest";
import { usePageLoad } from "./use-page-load";

it("never goes back within a load, starts anew with the next, and shows only refusals without a page", () => {
  const { result } = renderHook(usePageLoad);
  const look = () => [result.current.progress, result.current.isLoading, result.current.error?.description];
  const after = (...steps: (() => void)[]) => {
    for (const step of steps) act(step);
    return look();
  };
  const load = () => result.current;
  expect(
    after(
      load().start,
      () => load().advance(0.6),
      load().start,
      () => load().advance(0.2),
    ),
  ).toEqual([0.6, true, undefined]);
  expect(after(load().end)).toEqual([1, false, undefined]);
  expect(
    after(
      () => load().start(),
      () => load().refuse({ code: 403 }),
    ),
  ).toEqual([0, true, undefined]);
  expect(after(() => load().refuse({ code: 404 }))).toEqual([0, false, "HTTP 404"]);
  expect(
    after(
      () => load().retry(),
      () => load().refuse({ code: 502, description: "Bad" }),
    ),
  ).toEqual([0, false, "Bad"]);
});
