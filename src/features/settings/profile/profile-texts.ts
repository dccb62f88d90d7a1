const NOT_GIVEN = "0001-01-01";

/** A North American number with its area code in brackets; any other as it came. */
export function toDisplayNumber(formattedPhoneNumber: string): string {
  const digits = formattedPhoneNumber.replace(/[^\d+]/g, "").replace(/^\+?1(?=\d{10}$)/, "");
  const [, area, exchange, line] = /^(\d{3})(\d{3})(\d{4})$/.exec(digits) ?? [];
  return area ? `(${area}) ${exchange}-${line}` : formattedPhoneNumber;
}

/** "MM/DD/YYYY", the same day in every time zone. */
export function formatDateOfBirth(dateOfBirth: string | undefined): string | undefined {
  const date = new Date(dateOfBirth || Number.NaN);
  if (Number.isNaN(date.getTime()) || dateOfBirth?.startsWith(NOT_GIVEN)) return undefined;
  const [year, month, day] = date.toISOString().slice(0, 10).split("-");
  return `${month}/${day}/${year}`;
}
