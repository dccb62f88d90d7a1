import { activateLocale, messages } from "../i18n";

activateLocale("en", messages);
