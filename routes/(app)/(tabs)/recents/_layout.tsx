export { RecentsLayout as default } from "#/src/features/recents/recents-layout";

/** A link to a call has the history beneath it. */
export const unstable_settings = { initialRouteName: "index" };
