/** From this length on the next sentence begins a paragraph, so that a new word costs as much after an hour as at once. */
const LONG_PARAGRAPH = 400;

export interface Paragraph {
  id: string;
  text: string;
}

/** What was said, as running text. */
export function toParagraphs(segments: readonly Paragraph[]): Paragraph[] {
  const paragraphs: Paragraph[] = [];
  let current: Paragraph | undefined;
  for (const { id, text } of segments) {
    const spoken = text.trim();
    if (!spoken) continue;
    if (current && current.text.length < LONG_PARAGRAPH) {
      current.text += ` ${spoken}`;
    } else {
      current = { id, text: spoken };
      paragraphs.push(current);
    }
  }
  return paragraphs;
}

const PASSAGE_LENGTH = 10;

/** Paragraphs that are drawn, and left alone, together. */
export const toPassages = (paragraphs: readonly Paragraph[]): Paragraph[][] =>
  Array.from({ length: Math.ceil(paragraphs.length / PASSAGE_LENGTH) }, (_, index) =>
    paragraphs.slice(index * PASSAGE_LENGTH, (index + 1) * PASSAGE_LENGTH),
  );
