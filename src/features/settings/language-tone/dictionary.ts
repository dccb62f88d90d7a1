const ONLY_SEPARATORS = /^[ ,]+$/;
const OUTER_SEPARATORS = /^[ ,]+|[ ,]+$/g;

interface Entry {
  /** What the field holds next. */
  input: string;
  /** The whole new list, when there is one. */
  words?: string[];
}

/** Takes the text as a word, in front of the others; one that is there already stays where it is. */
export function commitWord(text: string, words: readonly string[]): Entry {
  const word = text.replace(OUTER_SEPARATORS, "");
  return { input: "", ...(word && !words.includes(word) && { words: [word, ...words] }) };
}

/** A space or a comma ends a word. */
export function typeWord(text: string, previous: string, words: readonly string[]): Entry {
  if (ONLY_SEPARATORS.test(text)) return { input: previous };
  return /[ ,]$/.test(text) ? commitWord(text, words) : { input: text };
}
