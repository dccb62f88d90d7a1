export { FeedbackScreen as default } from "#/src/features/account/delete-account/feedback-screen";
