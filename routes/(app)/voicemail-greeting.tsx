export { default } from "#/routes/(app)/(tabs)/settings/voicemail-greeting";
