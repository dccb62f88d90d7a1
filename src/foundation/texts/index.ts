import { i18n, type Messages } from "@lingui/core";

/** Compiled from the sources by `npm run catalog`. */
export { messages } from "./messages";
export { i18n };

export function activateLocale(locale: string, messages: Messages): void {
  i18n.loadAndActivate({ locale, messages });
}
