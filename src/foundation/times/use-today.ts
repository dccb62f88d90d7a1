import { useEffect, useState } from "react";
import { appState } from "#/src/platform/app-state";

const startOfToday = () => new Date().setHours(0, 0, 0, 0);

/** The start of the current day. A list that stays open overnight is drawn anew with it, its "Today" included. */
export function useToday(): number {
  const [today, setToday] = useState(startOfToday);
  useEffect(() => {
    const update = () => setToday(startOfToday());
    const tomorrow = new Date(today).setHours(24, 0, 1);
    const midnight = setTimeout(update, tomorrow - Date.now());
    // The phone holds the timer back while the app sleeps.
    const subscription = appState.onChange(update);
    return () => {
      clearTimeout(midnight);
      subscription.remove();
    };
  }, [today]);
  return today;
}
