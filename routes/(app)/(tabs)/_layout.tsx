export { TabLayout as default } from "#/src/app-shell/tabs/tab-layout";
