import { t } from "@lingui/core/macro";
import dayjs from "dayjs";
import { uses24HourClock } from "#/src/platform/device-info/facts";
import { currentZone, toClock } from "./clock";

export const doesPhoneCount24Hours = (): boolean | undefined => {
  try {
    return uses24HourClock();
  } catch {
    return undefined;
  }
};

const formatters = new Map<string, Intl.DateTimeFormat>();

/** Making a formatter takes far longer than using it, and lists ask for one in every row. Each keeps its time zone. */
function timeFormatter(locale: string | undefined, is24Hour: boolean | undefined): Intl.DateTimeFormat {
  const key = `${locale} ${is24Hour} ${currentZone()}`;
  const known = formatters.get(key);
  if (known) return known;
  const hour12 = is24Hour === undefined ? undefined : !is24Hour;
  const formatter = new Intl.DateTimeFormat(locale, { hour: "numeric", minute: "2-digit", hour12 });
  formatters.set(key, formatter);
  return formatter;
}

/** The time of day as the phone's owner reads it: without a locale or a choice, the phone's own clock setting holds. */
export function formatPreferredTime(
  value: Date | string | number,
  locale?: string,
  is24Hour = locale === undefined ? doesPhoneCount24Hours() : undefined,
): string {
  const date = new Date(value);
  return Number.isFinite(date.getTime()) ? timeFormatter(locale, is24Hour).format(date) : "";
}

const dayOf = (value: Date | string | number) => dayjs(toClock(dayjs(value).valueOf()));

/** "Today", "Yesterday", the weekday within the last week, else the date. */
export function formatCallHistoryDateLabel(value: string | number, now: Date | number = new Date()): string {
  const day = dayOf(value);
  if (!day.isValid()) return "";
  const today = dayOf(now);
  if (day.isSame(today, "day")) return t`Today`;
  if (day.isSame(today.subtract(1, "day"), "day")) return t`Yesterday`;
  return day.isAfter(today.subtract(7, "day"), "day") ? day.format("dddd") : day.format("MM/DD/YYYY");
}
