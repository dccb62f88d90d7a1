export { AppearanceScreen as default } from "#/src/features/settings/appearance/appearance-screen";
