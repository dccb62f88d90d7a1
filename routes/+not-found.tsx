export { NotFoundScreen as default } from "#/src/app-shell/not-found-screen";
