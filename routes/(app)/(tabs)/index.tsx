export { HomeRedirect as default } from "#/src/app-shell/tabs/home-redirect";
