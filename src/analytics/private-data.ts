/** Entries of a notification that tell who called whom, open a call, or are shown to the user alone. */
const PRIVATE_ENTRIES = new Set([
  "number",
  "callSid",
  "access_token",
  "room_id",
  "title",
  "body",
  "message",
  "author_name",
  "aps",
]);

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

function privateTexts(data: Record<string, unknown>): string[] {
  return Object.entries(data).flatMap(([key, value]) => {
    if (isObject(value)) return privateTexts(value);
    return PRIVATE_ENTRIES.has(key) && value ? [String(value)] : [];
  });
}

/** The data without its private entries and without whatever repeats one of them, as a link to the call does. */
export function withoutPrivateData(data: Record<string, unknown>): Record<string, unknown> {
  const secrets = privateTexts(data).flatMap((text) => [text, encodeURIComponent(text)]);
  const clean = (entries: Record<string, unknown>): Record<string, unknown> =>
    Object.fromEntries(
      Object.entries(entries)
        .filter(([key, value]) => {
          if (PRIVATE_ENTRIES.has(key)) return false;
          return isObject(value) || !secrets.some((secret) => JSON.stringify(value)?.includes(secret));
        })
        .map(([key, value]) => [key, isObject(value) ? clean(value) : value]),
    );
  return clean(data);
}
