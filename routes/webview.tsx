export { WebViewScreen as default } from "#/src/features/web-view/web-view-screen";
