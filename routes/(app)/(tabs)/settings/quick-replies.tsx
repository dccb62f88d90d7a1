export { QuickRepliesScreen as default } from "#/src/features/settings/quick-replies/quick-replies-screen";
