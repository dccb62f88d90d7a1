// Stub: replaced by its owner.
export interface ContactsModalConfig {
  title?: string;
  subtitle?: string;
  closeButtonPlacement?: "both" | "right";
  /** An answer of false keeps the picker open. */
  onContactPress?: (contact: { id: string; name: string }, picker: { close: () => void }) => unknown;
}

export function setContactsModalConfig(_config: ContactsModalConfig): void {}
