import type { QueryKey } from "@tanstack/react-query";
import type { KeyRecord } from "./query-key";

type Check = (answer: unknown) => boolean;

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** An empty record doesn't count: it is what an answer without a body is read as. */
const isFilled: Check = (value) => isRecord(value) && Object.keys(value).length > 0;

const listOf =
  (check: Check): Check =>
  (value) =>
    Array.isArray(value) && value.every(check);

/** A record whose named members pass their checks. */
const recordWith =
  (members: Record<string, Check>): Check =>
  (value) =>
    isRecord(value) && Object.entries(members).every(([name, check]) => check(value[name]));

const optional =
  (check: Check): Check =>
  (value) =>
    value === undefined || value === null || check(value);

/** The parts of answers that screens read without checking them, by the name of the query. */
const SHAPES: Record<string, Check> = {
  getUser: isFilled,
  getSettings: isFilled,
  getRecentCalls: listOf(recordWith({ calls: listOf(isRecord) })),
  voicemailsList: recordWith({ pages: listOf(recordWith({ data: listOf(isRecord) })) }),
  blockedNumberList: recordWith({ blocked_numbers: isRecord }),
  getComplianceForms: recordWith({ forms: listOf(isRecord) }),
  getComplianceConsents: recordWith({ consents: optional(listOf(isRecord)) }),
  serviceProviders: listOf(
    recordWith({
      categories: Array.isArray,
      phone_numbers: listOf(isRecord),
      links: optional(recordWith({ websites: Array.isArray })),
    }),
  ),
};

/** Whether an answer can be shown at all: a hotspot or a proxy may have answered in the backend's place. */
export function hasExpectedShape([name]: QueryKey, answer: unknown): boolean {
  const id = isRecord(name) ? (name as KeyRecord)._id : String(name);
  return SHAPES[id]?.(answer) ?? true;
}
