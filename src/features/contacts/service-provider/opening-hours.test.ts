/*
 * Checks the opening hours helpers with fixed points in time: whether a provider is open, the rows
 * of the week and the time zone's label. The status cases share one table, in which each row names
 * its hours, the moment and the expected answer.
 */
import { expect, it } from "vitest";
import type { ServiceProviderHours } from "#/src/api/types";
import {
  buildOperatingHoursRows,
  computeOpenStatus,
  formatOperatingHoursValue,
  getOperatingHoursTimezoneLabel,
} from "./opening-hours";

const NEW_YORK = "America/New_York";
/**
 * Each day of the week is open all day, the one case in the table that gives "24/7"; taking Sunday
 * away gives "Open".
 */
const always = Object.fromEntries(
  ["monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"].map((day) => [
    day,
    ["all day"],
  ]),
);

/** The 19th of June 2026 is a Friday; New York is four hours behind. */
it.each<[string, Partial<ServiceProviderHours>, string, string | undefined]>([
  ["every day all day", always, "2026-06-19T16:00Z", "24/7"],
  ["all but one day all day", { ...always, sunday: undefined }, "2026-06-19T16:00Z", "Open"],
  ["nothing known of the day", {}, "2026-06-19T16:00Z", "Closed"],
  ["in a range", { friday: ["09:00-12:00", "9:30 - 17:00"] }, "2026-06-19T16:00Z", "Open"],
  ["at a range's end", { friday: ["09:00-12:00"] }, "2026-06-19T16:00Z", "Closed"],
  ["a range without minutes", { friday: ["9-17"] }, "2026-06-19T16:00Z", "Closed"],
  ["closed first", { friday: ["closed", "09:00-17:00"] }, "2026-06-19T16:00Z", "Closed"],
  [
    "after midnight of a long evening",
    { friday: ["20:00-02:00"], saturday: ["10:00-18:00"] },
    "2026-06-20T05:00Z",
    "Open",
  ],
  [
    "after midnight into a closed day",
    { friday: ["20:00-02:00"], saturday: ["closed"] },
    "2026-06-20T05:00Z",
    "Closed",
  ],
  ["no time zone", { timezone: "", friday: ["all day"] }, "2026-06-19T16:00Z", undefined],
  ["an unknown time zone", { timezone: "Moon/Base", friday: ["all day"] }, "2026-06-19T16:00Z", undefined],
])("tells whether somebody is there: %s", (_what, hours, at, status) => {
  // The case's hours are spread last and can replace the time zone. 16:00Z is noon in New York, so
  // a range that ends at 12:00 is already over; 05:00Z on the 20th is one o'clock on Saturday,
  // still within Friday's 20:00-02:00.
  expect(computeOpenStatus({ hours: { timezone: NEW_YORK, ...hours } }, new Date(at))).toBe(status);
});

it("lists the week from Monday on and marks today", () => {
  // A date and time without a zone is read as local, so this is noon on Friday wherever the test
  // runs.
  const rows = buildOperatingHoursRows(
    { hours: { timezone: NEW_YORK, monday: ["09:00-12:00", "13:00-17:00"], friday: [" All Day"] } },
    new Date("2026-06-19T12:00"),
  );
  expect(rows[0]).toEqual({ key: "monday", hours: "09:00-12:00, 13:00-17:00", isToday: false });
  // " All Day" is recognised despite its space and capitals, and shown with the default label.
  expect(rows.filter(({ isToday }) => isToday)).toEqual([{ key: "friday", hours: "All day", isToday: true }]);
  expect(formatOperatingHoursValue([])).toBe("Closed");
});

it("names the time zone as it is called on that day", () => {
  const label = (timezone: string, at: string) =>
    getOperatingHoursTimezoneLabel({ hours: { timezone } }, new Date(at));
  expect(label(NEW_YORK, "2026-06-19T12:00Z")).toBe("EDT");
  expect(label(NEW_YORK, "2026-12-19T12:00Z")).toBe("EST");
  expect(label("Moon/Base", "2026-12-19T12:00Z")).toBeUndefined();
});
