export { shownContactsActions } from "./shown-contacts-store";
