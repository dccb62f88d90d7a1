/** In font sizes, a little wider than the widest face draws them. */
const WIDE_CHARACTER = 0.66;
const NARROW_CHARACTER = 0.42;

/** A long number is drawn smaller, so that its last digit is seen as it is typed. */
export function fitFontSize(text: string, fontSize: number, width: number): number {
  const separators = text.replace(/[^\s()-]/g, "").length;
  const textWidth = separators * NARROW_CHARACTER + (text.length - separators) * WIDE_CHARACTER;
  return Math.min(fontSize, width / textWidth);
}
