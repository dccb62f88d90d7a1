import { t } from "@lingui/core/macro";

export const MAX_VOICEMAIL_LENGTH = 300;
/** For example "#x41", which the service would read as a single character. */
const UNSUPPORTED_SYMBOL = /#x[0-9A-Fa-f]+/;

interface GreetingErrors {
  isOverLimit: boolean;
  hasUnsupportedSymbols: boolean;
}

/** What is wrong with a greeting, or undefined for a valid one. */
export function validateGreeting(text: string): GreetingErrors | undefined {
  const isOverLimit = text.length > MAX_VOICEMAIL_LENGTH;
  const hasUnsupportedSymbols = UNSUPPORTED_SYMBOL.test(text);
  return isOverLimit || hasUnsupportedSymbols ? { isOverLimit, hasUnsupportedSymbols } : undefined;
}

export const getDefaultGreeting = (): string =>
  t`I'm using Mavu to caption my voicemails. Please leave a message after the tone.`;
