import { useEffect, useState } from "react";

/** A finger that presses twice does so within this time. */
const DOUBLE_PRESS_MS = 300;

/** Until then an alert takes no touch: the second press of a double one would answer what nobody has read. */
export function useIsSeen(): boolean {
  const [isSeen, setIsSeen] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsSeen(true), DOUBLE_PRESS_MS);
    return () => clearTimeout(timer);
  }, []);
  return isSeen;
}
