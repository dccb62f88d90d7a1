import { useEffect, useState } from "react";

/** A browser shows a screen at once and tells of no transition. */
export function useScreenArrived(): boolean {
  const [hasArrived, setHasArrived] = useState(false);
  useEffect(() => setHasArrived(true), []);
  return hasArrived;
}
