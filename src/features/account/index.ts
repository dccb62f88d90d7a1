export { deleteAccountPanel } from "./delete-account/debug-panel";
