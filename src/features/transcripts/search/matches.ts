import { decompose } from "#/packages/core/decompose";
import type { TranscriptDetailMessage } from "../detail-view/contract";

/** One occurrence; its place counts in the folded text. */
interface TranscriptSearchMatch {
  messageId: string;
  matchIndex: number;
}

const COMBINING_MARKS = /[\u0300-\u036f]/g;

/** Without accents and capitals. */
const foldTranscriptSearchText = (text: string): string =>
  decompose(text).replace(COMBINING_MARKS, "").toLowerCase();

const foldQuery = (query: string): string => foldTranscriptSearchText(query.trim());

/** Where the query stands in a text, both folded; occurrences never overlap. */
function findOccurrences(text: string, query: string): number[] {
  const places: number[] = [];
  if (!query) return places;
  for (let at = text.indexOf(query); at !== -1; at = text.indexOf(query, at + query.length)) places.push(at);
  return places;
}

export function buildTranscriptSearchMatches(
  messages: readonly Pick<TranscriptDetailMessage, "id" | "text">[],
  query: string,
): TranscriptSearchMatch[] {
  const folded = foldQuery(query);
  if (!folded) return [];
  return messages.flatMap(({ id, text }) =>
    findOccurrences(foldTranscriptSearchText(text), folded).map((matchIndex) => ({
      messageId: id,
      matchIndex,
    })),
  );
}

interface TextPart {
  text: string;
  isMatch: boolean;
}

/** The text as written, cut where occurrences begin and end. */
export function splitAtMatches(text: string, query: string): TextPart[] {
  const folded = foldQuery(query);
  const places = findOccurrences(foldTranscriptSearchText(text), folded);
  if (places.length === 0) return [{ text, isMatch: false }];

  // Folding changes lengths: each place in the folded text is led back to the letter that it came from.
  const origins: number[] = [];
  let at = 0;
  for (const letter of text) {
    const { length } = foldTranscriptSearchText(letter);
    for (let count = 0; count < length; count++) origins.push(at);
    at += letter.length;
  }
  const originOf = (place: number) => origins[place] ?? text.length;

  const parts: TextPart[] = [];
  let end = 0;
  for (const place of places) {
    const start = originOf(place);
    if (start > end) parts.push({ text: text.slice(end, start), isMatch: false });
    end = originOf(place + folded.length);
    parts.push({ text: text.slice(start, end), isMatch: true });
  }
  if (end < text.length) parts.push({ text: text.slice(end), isMatch: false });
  return parts;
}
