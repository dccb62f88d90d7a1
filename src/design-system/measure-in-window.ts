import type { LayoutRectangle, View } from "react-native";

export const measureInWindow = (view: View) =>
  new Promise<LayoutRectangle>((resolve) =>
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })),
  );
