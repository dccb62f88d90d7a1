/** How the app shows, types and keeps a birthday. */
export const BIRTHDAY_FORMAT = "MM/DD/YYYY";
const BIRTHDAY_MIN_AGE = 13;
const BIRTHDAY_MAX_AGE = 120;
/** The server's way of saying that it has no birthday. */
const BIRTHDAY_SENTINEL_SERVER_VALUE = "0001-01-01";

/** None for a day that its month doesn't have. */
function calendarDate(year: string, month: string, day: string): Date | null {
  const date = new Date(Number(year), Number(month) - 1, Number(day));
  const exists =
    date.getFullYear() === Number(year) &&
    date.getMonth() === Number(month) - 1 &&
    date.getDate() === Number(day);
  return exists ? date : null;
}

export function parseBirthday(text: string): Date | null {
  const [, month, day, year] = /^(\d{2})\/(\d{2})\/(\d{4})$/.exec(text) ?? [];
  return month && day && year ? calendarDate(year, month, day) : null;
}

/** The server's "YYYY-MM-DD" in `BIRTHDAY_FORMAT`; none unless it is a birthday that the app accepts. */
export function birthdayFromServer(value: unknown): string | undefined {
  const text = typeof value === "string" ? value.trim() : "";
  if (text === BIRTHDAY_SENTINEL_SERVER_VALUE) return;
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})(?:T|$)/.exec(text) ?? [];
  const birthday = `${month}/${day}/${year}`;
  return isValidBirthday(birthday) ? birthday : undefined;
}

/** Whole years from the date to today; a birthday counts from its own day. */
function isBirthdayInAgeRange(date: Date): boolean {
  const today = new Date();
  const dayOfYear = (of: Date) => of.getMonth() * 100 + of.getDate();
  const hadBirthday = dayOfYear(today) >= dayOfYear(date);
  const age = today.getFullYear() - date.getFullYear() - (hadBirthday ? 0 : 1);
  return age >= BIRTHDAY_MIN_AGE && age <= BIRTHDAY_MAX_AGE;
}

export function isValidBirthday(text: string): boolean {
  const date = parseBirthday(text);
  return date !== null && isBirthdayInAgeRange(date);
}

/** Keeps what is still being typed; a whole date only when it is valid. */
export function sanitizeBirthdayDraft(value: unknown): string {
  if (typeof value !== "string") return "";
  return value.length < BIRTHDAY_FORMAT.length || isValidBirthday(value) ? value : "";
}
