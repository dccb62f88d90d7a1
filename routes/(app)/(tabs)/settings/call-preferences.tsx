export { CallPreferencesScreen as default } from "#/src/features/settings/call-preferences/call-preferences-screen";
