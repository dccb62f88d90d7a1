/** Splits letters from their accents. ASCII has no accents and is answered as it is: `normalize` is slow on a phone. */
export const decompose = (text: string): string => (/[^ -~]/.test(text) ? text.normalize("NFD") : text);
