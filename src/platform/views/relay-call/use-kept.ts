import { useState } from "react";

const isSame = (a: object, b: object) => {
  const [before, now] = [Object.entries(a), Object.entries(b)];
  return (
    before.length === now.length &&
    now.every(([key, value], i) => before[i]?.[0] === key && before[i][1] === value)
  );
};

/** The same record for as long as it holds the same: the app builds a new one for each word. */
export function useKept<Value extends object>(value: Value): Value {
  const [kept, setKept] = useState(value);
  if (kept === value || isSame(kept, value)) return kept;
  setKept(value);
  return value;
}
