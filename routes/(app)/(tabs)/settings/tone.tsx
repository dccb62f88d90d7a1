export { ToneScreen as default } from "#/src/features/settings/language-tone/tone-screen";
