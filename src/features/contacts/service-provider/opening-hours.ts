import type { ServiceProvider } from "#/src/api/types";
import { toClock } from "#/src/foundation/times/clock";

type OpenStatus = "24/7" | "Open" | "Closed";

/** In the order of the hours table. */
const DAY_KEYS = ["monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"] as const;
export type DayKey = (typeof DAY_KEYS)[number];

export interface OperatingHoursDay {
  key: DayKey;
  hours: string;
  isToday: boolean;
}

interface OperatingHoursLabels {
  allDay: string;
  closed: string;
}

const ALL_DAY = "all day";
const CLOSED = "closed";
const DEFAULT_LABELS: OperatingHoursLabels = { allDay: "All day", closed: "Closed" };

interface Moment {
  /** An index into the days of the table. */
  day: number;
  minutes: number;
}

function localMoment(at: Date): Moment {
  const clock = toClock(at.getTime());
  return { day: (clock.getDay() + 6) % 7, minutes: clock.getHours() * 60 + clock.getMinutes() };
}

function readMoment(timeZone: string, at: Date): Moment | undefined {
  try {
    const options = { timeZone, weekday: "long", hour: "numeric", minute: "numeric", hour12: false } as const;
    const parts = new Intl.DateTimeFormat("en-US", options).formatToParts(at);
    const read = (type: string) => parts.find((part) => part.type === type)?.value ?? "";
    return {
      day: DAY_KEYS.indexOf(read("weekday").toLowerCase() as DayKey),
      // Some engines call midnight 24 o'clock.
      minutes: (Number(read("hour")) % 24) * 60 + Number(read("minute")),
    };
  } catch {
    return undefined;
  }
}

/** The last answer for each time zone. The phone is slow to give it, and every row of the directory needs it. */
const lastRead = new Map<string, { at: number; moment?: Moment }>();

function momentIn(timeZone: string, date: Date): Moment | undefined {
  if (timeZone === "local") return localMoment(date);
  const at = date.getTime();
  const last = lastRead.get(timeZone);
  if (last?.at === at) return last.moment;
  const moment = readMoment(timeZone, date);
  lastRead.set(timeZone, { at, moment });
  return moment;
}

const toMinutes = (time: string): number => {
  const parts = time.split(":");
  return parts.length === 2 ? Number(parts[0]) * 60 + Number(parts[1]) : Number.NaN;
};

/** "22:00-02:00" ends on the day after it began. */
function readRange(entry: string): { start: number; end: number; isOvernight: boolean } | undefined {
  const times = entry.split("-").map(toMinutes);
  const [start = Number.NaN, end = Number.NaN] = times;
  if (times.length !== 2 || Number.isNaN(start + end)) return undefined;
  return { start, end, isOvernight: end <= start };
}

const readRanges = (entries: readonly string[] = []) =>
  entries.map(readRange).filter((range) => range !== undefined);

const is24x7 = ({ hours }: Pick<ServiceProvider, "hours">): boolean =>
  DAY_KEYS.every((key) => hours?.[key]?.length === 1 && hours[key][0] === ALL_DAY);

/** Undefined if the hours or their time zone aren't known. */
export function computeOpenStatus(
  provider: Pick<ServiceProvider, "hours">,
  at = new Date(),
): OpenStatus | undefined {
  if (is24x7(provider)) return "24/7";
  const { hours } = provider;
  const now = hours?.timezone ? momentIn(hours.timezone, at) : undefined;
  if (!hours || !now) return undefined;

  const entriesOf = (day: number) => hours[DAY_KEYS[(day + 7) % 7] ?? "monday"];
  const today = entriesOf(now.day);
  if (!today?.length || today[0] === CLOSED) return "Closed";
  if (today[0] === ALL_DAY) return "Open";

  const { minutes } = now;
  const isOpen =
    readRanges(today).some(({ start, end, isOvernight }) =>
      isOvernight ? minutes >= start || minutes < end : minutes >= start && minutes < end,
    ) || readRanges(entriesOf(now.day - 1)).some(({ end, isOvernight }) => isOvernight && minutes < end);
  return isOpen ? "Open" : "Closed";
}

export function formatOperatingHoursValue(
  entries: readonly string[] | undefined,
  labels: OperatingHoursLabels = DEFAULT_LABELS,
): string {
  if (!entries?.length) return labels.closed;
  const words: Record<string, string> = { [ALL_DAY]: labels.allDay, [CLOSED]: labels.closed };
  return entries.map((entry) => words[entry.trim().toLowerCase()] ?? entry).join(", ");
}

export function buildOperatingHoursRows(
  { hours }: Pick<ServiceProvider, "hours">,
  now = new Date(),
  labels?: OperatingHoursLabels,
): OperatingHoursDay[] {
  const today = localMoment(now).day;
  return DAY_KEYS.map((key, day) => ({
    key,
    hours: formatOperatingHoursValue(hours?.[key], labels),
    isToday: day === today,
  }));
}

/** The short name of the provider's time zone, such as "EST". */
export function getOperatingHoursTimezoneLabel(
  { hours }: Pick<ServiceProvider, "hours">,
  at = new Date(),
): string | undefined {
  const timeZone = hours?.timezone;
  if (!timeZone) return undefined;
  try {
    const format = new Intl.DateTimeFormat("en", {
      timeZone: timeZone === "local" ? undefined : timeZone,
      timeZoneName: "short",
    });
    return format.formatToParts(at).find(({ type }) => type === "timeZoneName")?.value ?? timeZone;
  } catch {
    return undefined;
  }
}
