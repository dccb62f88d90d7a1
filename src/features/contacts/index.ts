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
export { useDetailsHeaderOptions } from "./details-layout";
export { normalizeUrl, resolveServiceProvider } from "./service-provider-directory";
export { useDetailsNavigator } from "./use-details-navigator";

// The full-screen contact picker that takes this is still to come.
export interface ContactsModalConfig {
  title?: string;
  subtitle?: string;
  closeButtonPlacement?: "both" | "right";
  /** An answer of false keeps the picker open. */
  onContactPress?: (contact: { id: string; name: string }, picker: { close: () => void }) => unknown;
}

export function setContactsModalConfig(_config: ContactsModalConfig): void {}
