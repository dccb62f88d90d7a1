/** Letters and their accents as signs of their own. Plain text has none, and a phone takes long to look for them. */
export const decompose = (text: string): string => (/[^ -~]/.test(text) ? text.normalize("NFD") : text);
