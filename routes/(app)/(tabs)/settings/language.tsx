export { LanguageScreen as default } from "#/src/features/settings/language-tone/language-screen";
