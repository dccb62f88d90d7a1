import type { NativeTouchEvent, View } from "react-native";

export const isUnder = ({ pageX, pageY }: Pick<NativeTouchEvent, "pageX" | "pageY">, view: View): boolean =>
  (view as unknown as Element).contains(document.elementFromPoint(pageX, pageY));
