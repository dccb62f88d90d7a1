export { SettingsRoute as default } from "#/src/features/settings/home/settings-screen";
