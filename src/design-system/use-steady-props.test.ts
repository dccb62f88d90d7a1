// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { useSteadyProps } from "./use-steady-props";

it("answers the same record until its data change, and calls the newest functions", () => {
  const propsOf = (name: string) => ({ rows: [{ name }], onPress: vi.fn() });
  const first = propsOf("Ann");
  const { result, rerender } = renderHook(useSteadyProps<typeof first>, { initialProps: first });
  const steady = result.current;
  const second = propsOf("Ann");
  rerender(second);
  expect(result.current).toBe(steady);
  steady.onPress("call");
  expect(first.onPress).not.toHaveBeenCalled();
  expect(second.onPress).toHaveBeenCalledExactlyOnceWith("call");

  rerender(propsOf("Bob"));
  expect(result.current.rows).toEqual([{ name: "Bob" }]);
  expect(result.current.onPress).toBe(steady.onPress);
});
