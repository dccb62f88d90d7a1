import { useEffect, useState } from "react";
import { appState } from "#/src/platform/app-state";
import { toClock } from "./clock";

/** When the day of that moment began, or so many hours later. */
function startOfDay(at: number, hours = 0): number {
  const clock = toClock(at);
  return at - clock.getTime() + new Date(clock).setHours(hours, 0, 0, 0);
}
const startOfToday = () => startOfDay(Date.now());

/** The start of the current day. A list that stays open overnight is drawn anew with it, its "Today" included. */
export function useToday(): number {
  const [today, setToday] = useState(startOfToday);
  useEffect(() => {
    const update = () => setToday(startOfToday());
    const midnight = setTimeout(update, startOfDay(today, 24) + 1000 - Date.now());
    // The phone holds the timer back while the app sleeps.
    const subscription = appState.onChange(update);
    return () => {
      clearTimeout(midnight);
      subscription.remove();
    };
  }, [today]);
  return today;
}
