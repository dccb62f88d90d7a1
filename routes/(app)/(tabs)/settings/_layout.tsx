export { SettingsLayout as default } from "#/src/features/settings/settings-layout";

/** A link to one of the screens has the settings beneath it. */
export const unstable_settings = { initialRouteName: "index" };
