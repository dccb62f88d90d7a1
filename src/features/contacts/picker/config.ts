export interface PickedContact {
  id: string;
  name: string;
}

export interface ContactsModalConfig {
  title?: string;
  subtitle?: string;
  closeButtonPlacement?: "both" | "right";
  /** An answer of false keeps the picker open. */
  onContactPress?: (contact: PickedContact, picker: { close: () => void }) => unknown;
}

let config: ContactsModalConfig = {};

/** Tells the picker what it is opened for, right before it is. */
export function setContactsModalConfig(next: ContactsModalConfig): void {
  config = next;
}

export const getContactsModalConfig = (): ContactsModalConfig => config;

export function clearContactsModalConfig(): void {
  config = {};
}
