import type { TextLayoutEvent } from "react-native";

/** Reports how wide each line of a text was laid out. */
export const onLineWidths = (report: (widths: number[]) => void) => ({
  onTextLayout: ({ nativeEvent }: TextLayoutEvent) => report(nativeEvent.lines.map(({ width }) => width)),
});
