/** A thrown value as a text to show or to log. */
export function errorToString(error: unknown, fallback = "Something went wrong."): string {
  if (error instanceof Error && error.message) return error.message;
  return (typeof error === "string" && error) || fallback;
}
