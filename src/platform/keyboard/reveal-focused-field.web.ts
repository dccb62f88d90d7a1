import type { ScrollView } from "react-native";

export function revealFocusedField(area: ScrollView | null): void {
  const node: HTMLElement | undefined = area?.getScrollableNode();
  node?.querySelector("input:focus")?.scrollIntoView({ block: "nearest" });
}
