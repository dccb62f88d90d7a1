import type { NativeTouchEvent, View } from "react-native";

/** Whether a finger is on a view. `measure` answers at once, and counts as touches do; `measureInWindow` doesn't. */
export function isUnder({ pageX, pageY }: Pick<NativeTouchEvent, "pageX" | "pageY">, view: View): boolean {
  let isUnder = false;
  view.measure((_x, _y, width, height, left, top) => {
    isUnder = pageX >= left && pageX <= left + width && pageY >= top && pageY <= top + height;
  });
  return isUnder;
}
