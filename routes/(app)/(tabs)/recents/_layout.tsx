export { RecentsLayout as default } from "#/src/features/recents/recents-layout";
