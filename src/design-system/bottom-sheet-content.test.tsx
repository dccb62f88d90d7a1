// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { useBottomSheetBottomPadding } from "./bottom-sheet-content";

const insets = vi.hoisted(() => ({ live: 0, initial: 0 }));
vi.mock("#/src/platform/window", () => ({
  useInsets: () => ({ bottom: insets.live }),
  getInitialInsets: () => ({ bottom: insets.initial }),
}));

it.each([
  [undefined, 24, 24, 64],
  [{ androidPadding: 0 }, 24, 24, 24],
  [{ androidPadding: 16 }, 0, 48, 64],
  [{ defaultPadding: 10 }, 0, 0, 40],
])("pads %o above insets of %d and %d by %d", (options, live, initial, padding) => {
  Object.assign(insets, { live, initial });
  expect(renderHook(() => useBottomSheetBottomPadding(options)).result.current).toBe(padding);
});
