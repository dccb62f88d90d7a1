export { redirectDeepLinkSystemPath as redirectSystemPath } from "#/src/services/deep-links/native-intent";
