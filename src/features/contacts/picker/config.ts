export interface PickedContact {
  id: string;
  name: string;
}

export interface ContactsModalConfig {
  title?: string;
  subtitle?: string;
  closeButtonPlacement?: "both" | "right";
  /** Return false to keep the picker open. */
  onContactPress?: (contact: PickedContact, picker: { close: () => void }) => unknown;
}

let config: ContactsModalConfig = {};

/** To be called right before the picker is opened. */
export function setContactsModalConfig(next: ContactsModalConfig): void {
  config = next;
}

export const getContactsModalConfig = (): ContactsModalConfig => config;

export function clearContactsModalConfig(): void {
  config = {};
}
