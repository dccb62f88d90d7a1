export { FaqScreen as default } from "#/src/features/web-view/faq-screen";
