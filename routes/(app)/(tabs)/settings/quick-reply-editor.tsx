export { QuickReplyEditScreen as default } from "#/src/features/settings/quick-replies/quick-reply-edit-screen";
