import { useEffect, useState } from "react";
import { appState } from "#/src/platform/app-state";
import { toClock } from "./clock";
import { doesPhoneCount24Hours, formatCallHistoryDateLabel, formatPreferredTime } from "./time-labels";

const QUARTER_HOUR_MS = 15 * 60_000;
/** Timers may be early. */
const MARGIN_MS = 1000;

/** When the day of that moment began, or so many hours later. */
function startOfDay(at: number, hours = 0): number {
  const clock = toClock(at);
  return at - clock.getTime() + new Date(clock).setHours(hours, 0, 0, 0);
}
const startOfToday = () => startOfDay(Date.now());
const startOfTomorrow = (today: number) => startOfDay(today, 24);

const startOfQuarter = () => Date.now() - (Date.now() % QUARTER_HOUR_MS);
const startOfNextQuarter = (quarter: number) => quarter + QUARTER_HOUR_MS;

function useStart(read: () => number, next: (start: number) => number): number {
  const [start, setStart] = useState(read);
  useEffect(() => {
    const update = () => setStart(read());
    const end = setTimeout(update, next(start) + MARGIN_MS - Date.now());
    // The phone holds the timer back while the app sleeps.
    const subscription = appState.onChange(update);
    return () => {
      clearTimeout(end);
      subscription.remove();
    };
  }, [start, read, next]);
  return start;
}

/** The start of the current day. A list that stays open overnight is drawn anew with it, its "Today" included. */
export const useToday = (): number => useStart(startOfToday, startOfTomorrow);

/** Whether the phone's clock counts 24 hours: its owner may have changed that behind the app. */
function useIs24Hour(): boolean | undefined {
  const [is24Hour, setIs24Hour] = useState(doesPhoneCount24Hours);
  useEffect(() => {
    const subscription = appState.onChange(() => setIs24Hour(doesPhoneCount24Hours()));
    return () => subscription.remove();
  }, []);
  return is24Hour;
}

/** Tells times as lists do: today's by the clock, older ones by the day. */
export function useListTimes(): (value: string) => string {
  const today = useToday();
  const is24Hour = useIs24Hour();
  return (value) =>
    Date.parse(value) >= today
      ? formatPreferredTime(value, undefined, is24Hour)
      : formatCallHistoryDateLabel(value, today);
}

/** The start of the current quarter of an hour: a screen that tells who is open is drawn anew with it. */
export const useQuarterHour = (): number => useStart(startOfQuarter, startOfNextQuarter);
