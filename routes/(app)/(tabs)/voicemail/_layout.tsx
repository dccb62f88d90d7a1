export { VoicemailLayout as default } from "#/src/features/voicemail/list/voicemail-layout";

export const unstable_settings = { initialRouteName: "index" };
