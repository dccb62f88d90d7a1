export { deleteAccountPanel } from "./delete-account/debug-panel";
export { DeletedAccountHandler } from "./delete-account/deleted-account-handler";
