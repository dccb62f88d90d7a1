import { t } from "@lingui/core/macro";

const MAX_LENGTH = 49;
const MIN_LETTERS = 2;

/** Joins what was typed to a name: letters of any language, with the marks that stand within names. */
const normalizeFullName = (text: string): string =>
  text
    .replace(/[^\p{L}\p{M}.'’‘ -]/gu, "")
    .split(/\s+/)
    .map((word) => word.replace(/^[.'’‘ -]+|[.'’‘ -]+$/g, ""))
    .filter(Boolean)
    .join(" ");

const countLetters = (word = "") => word.match(/\p{L}/gu)?.length ?? 0;

export const getFullNameError = () => t`Enter your full legal name as it appears on your ID.`;

export function validateFullName(
  text: string,
): { name: string; error?: undefined } | { name?: undefined; error: string } {
  const name = normalizeFullName(text);
  const words = name.split(" ");
  const isFull =
    words.length > 1 && [words[0], words.at(-1)].every((word) => countLetters(word) >= MIN_LETTERS);
  if (!isFull) return { error: getFullNameError() };
  if (name.length > MAX_LENGTH) return { error: t`Name must be shorter than 50 characters.` };
  return { name };
}
