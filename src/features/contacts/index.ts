export { getFirstRouteParamValue } from "./contact-details-utils";
export { copyPhoneNumber } from "./copy-phone-number";
export { useDetailsHeaderOptions } from "./details-layout";
export { type PickedContact, setContactsModalConfig } from "./picker/config";
export { addToExistingContact, createContact, type NumberSource } from "./save-number";
export { normalizeUrl } from "./service-provider-directory";
export { useDetailsNavigator } from "./use-details-navigator";
