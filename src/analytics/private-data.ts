type Data = Record<string, unknown>;

/** Entries of a notification that tell who called whom or open a call. */
const IDENTIFIERS = new Set(["number", "callSid", "access_token", "room_id"]);
/** Entries that are shown to the user; callers' names and numbers stand in them, too. */
const TEXTS = new Set(["title", "body", "message", "author_name", "aps"]);

const isData = (value: unknown): value is Data =>
  typeof value === "object" && value !== null && !Array.isArray(value);

const identifiersIn = (data: Data): string[] =>
  Object.entries(data).flatMap(([key, value]) => {
    if (isData(value)) return identifiersIn(value);
    return IDENTIFIERS.has(key) && value ? [String(value)] : [];
  });

/** The data without its private entries, and without whatever repeats one, as a link to the call does. */
export function withoutPrivateData(data: Data): Data {
  const secrets = identifiersIn(data).flatMap((text) => [text, encodeURIComponent(text)]);
  const tells = (value: unknown) => secrets.some((secret) => String(JSON.stringify(value)).includes(secret));
  const clean = (entries: Data): Data =>
    Object.fromEntries(
      Object.entries(entries)
        .filter(([key]) => !IDENTIFIERS.has(key) && !TEXTS.has(key))
        .flatMap(([key, value]) => {
          if (isData(value)) return [[key, clean(value)]];
          return tells(value) ? [] : [[key, value]];
        }),
    );
  return clean(data);
}
