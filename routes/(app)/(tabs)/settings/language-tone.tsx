export { LanguageToneScreen as default } from "#/src/features/settings/language-tone/language-tone-screen";
