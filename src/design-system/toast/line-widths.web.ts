import type { LayoutChangeEvent } from "react-native";

/** A browser tells no lines: those boxes of the text that share a top edge are one. */
function measureLines(element: Element): number[] {
  const range = document.createRange();
  range.selectNodeContents(element);
  const lines = new Map<number, { left: number; right: number }>();
  for (const { top, left, right } of range.getClientRects()) {
    const line = lines.get(top);
    lines.set(top, {
      left: Math.min(left, line?.left ?? left),
      right: Math.max(right, line?.right ?? right),
    });
  }
  return [...lines.values()].map(({ left, right }) => right - left);
}

export const onLineWidths = (report: (widths: number[]) => void) => ({
  onLayout: ({ nativeEvent }: LayoutChangeEvent) =>
    report(measureLines((nativeEvent as unknown as { target: Element }).target)),
});
