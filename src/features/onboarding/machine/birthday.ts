/** The format in which the app shows, accepts and stores a birthday. */
export const BIRTHDAY_FORMAT = "MM/DD/YYYY";
const BIRTHDAY_MIN_AGE = 13;
const BIRTHDAY_MAX_AGE = 120;
/** The value that the server sends if it has no birthday. */
const BIRTHDAY_SENTINEL_SERVER_VALUE = "0001-01-01";

/** Null for a day that doesn't exist, such as February 30. */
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

/** Converts the server's "YYYY-MM-DD" to `BIRTHDAY_FORMAT`. Undefined if the app doesn't accept the birthday. */
export function birthdayFromServer(value: unknown): string | undefined {
  const text = typeof value === "string" ? value.trim() : "";
  if (text === BIRTHDAY_SENTINEL_SERVER_VALUE) return;
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})(?:T|$)/.exec(text) ?? [];
  const birthday = `${month}/${day}/${year}`;
  return isValidBirthday(birthday) ? birthday : undefined;
}

/** The age counts in whole years, and grows on the birthday itself. */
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

/** Accepts an incomplete date, which the user may still be typing, and a complete one only if it is valid. */
export function sanitizeBirthdayDraft(value: unknown): string {
  if (typeof value !== "string") return "";
  return value.length < BIRTHDAY_FORMAT.length || isValidBirthday(value) ? value : "";
}
