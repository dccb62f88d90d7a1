export { RECENTS_FLAGS } from "./rows/labels";
export { shownContactsActions } from "./shown-contacts-store";
