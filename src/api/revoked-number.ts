/** The backend marks a number that it took back from its user within the number's own text. */
export const isRevokedNumber = (value: unknown): boolean =>
  typeof value === "string" && value.includes("revoked-number");
