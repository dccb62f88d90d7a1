/** Sentences as a person would pause between them. */
export function sentencesOf(text: string): string[] {
  return text
    .split(/(?<=[.!?…])\s+/)
    .map((sentence) => sentence.trim())
    .filter(Boolean);
}

/** The wordings that a recogniser goes through, word by word, before it settles on the sentence itself. */
export function wordingsOf(sentence: string): string[] {
  const words = sentence.split(/\s+/).filter(Boolean);
  const guesses = words.slice(0, -1).map((_, index) => words.slice(0, index + 1).join(" "));
  return [...guesses.map((guess) => guess.replace(/[.,;:!?…]+$/, "")), sentence];
}

const BAD_LANGUAGE = /\b(?:damn\w*|hell|crap\w*|shit\w*|fuck\w*|bitch\w*|bastards?|ass(?:holes?)?)\b/gi;

/** Swear words keep their first letter. */
export const softened = (text: string): string =>
  text.replace(BAD_LANGUAGE, (word) => word.charAt(0) + "*".repeat(word.length - 1));
