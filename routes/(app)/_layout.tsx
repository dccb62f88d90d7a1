export { AppLayout as default } from "#/src/app-shell/app-layout";

export const unstable_settings = { initialRouteName: "(tabs)" };
