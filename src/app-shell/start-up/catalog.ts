import { activateLocale, messages } from "#/src/foundation/texts";

activateLocale("en", messages);
