export { RecentsScreen as default } from "#/src/features/recents/recents-screen";
