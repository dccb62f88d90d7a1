export { SettingsDrawer as default } from "#/src/features/live-transcribe/drawers/settings-drawer";
