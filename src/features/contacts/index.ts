export { formatPreferredTime } from "#/src/foundation/times/time-labels";
export { ContactCallHistory } from "./call-history/contact-call-history";
export { useContactCallHistory } from "./call-history/use-contact-call-history";
export {
  createFallbackContact,
  findRecentCallByPhoneNumber,
  formatContactPhoneNumber,
  getContactSubtitle,
  getFirstRouteParamValue,
  getRecentCallsForPhoneNumbers,
} from "./contact-details-utils";
export { copyPhoneNumber } from "./copy-phone-number";
export { useDetailsHeaderOptions } from "./details-layout";
export { type ContactsModalConfig, type PickedContact, setContactsModalConfig } from "./picker/config";
export { addToExistingContact, createContact, type NumberSource } from "./save-number";
export { normalizeUrl, resolveServiceProvider } from "./service-provider-directory";
export { useDetailsNavigator } from "./use-details-navigator";
