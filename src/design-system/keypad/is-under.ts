import type { NativeTouchEvent, View } from "react-native";

/** Uses `measure`, which answers at once and in the coordinates of touches; `measureInWindow` has others. */
export function isUnder({ pageX, pageY }: Pick<NativeTouchEvent, "pageX" | "pageY">, view: View): boolean {
  let isUnder = false;
  view.measure((_x, _y, width, height, left, top) => {
    isUnder = pageX >= left && pageX <= left + width && pageY >= top && pageY <= top + height;
  });
  return isUnder;
}
