import { appState } from "#/src/platform/app-state";
import { getTimezone } from "#/src/platform/device-info/facts";

const FIELDS = {
  year: "numeric",
  month: "numeric",
  day: "numeric",
  hour: "numeric",
  minute: "numeric",
  hour12: false,
} as const;
const MINUTE_MS = 60_000;

/** `format` is set only once the phone is in another time zone than at the app's start. */
const clock: { zone: string; format?: Intl.DateTimeFormat } = { zone: getTimezone() };

appState.onChange(() => {
  const zone = getTimezone();
  if (zone !== clock.zone) Object.assign(clock, { zone, format: new Intl.DateTimeFormat("en-US", FIELDS) });
});

/** The time zone in which the phone is. */
export const currentZone = (): string => clock.zone;

/**
 * A date that tells day and hour as the phone's clock does: its engine reads every other one in the time zone in which
 * the app was started.
 */
export function toClock(value: number): Date {
  if (!clock.format || !Number.isFinite(value)) return new Date(value);
  const parts = clock.format.formatToParts(value);
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value);
  // Some engines call midnight 24 o'clock.
  const shown = new Date(read("year"), read("month") - 1, read("day"), read("hour") % 24, read("minute"));
  return new Date(shown.getTime() + (value % MINUTE_MS));
}
