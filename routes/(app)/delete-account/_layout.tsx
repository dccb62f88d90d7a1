export { DeleteAccountLayout as default } from "#/src/features/account/delete-account/delete-account-layout";

export const unstable_settings = { initialRouteName: "feedback" };
