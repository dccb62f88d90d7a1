import { create } from "zustand";
import { findContact } from "./address-book-actions";

export type ContactFormRequest =
  { mode: "create"; phoneNumber?: string } | { mode: "edit"; contactId: string };

interface ContactFormState {
  request: ContactFormRequest | null;
  /** Forms can be shown only while the host stands in the page. */
  hostMounted: boolean;
}

export const useContactFormStore = create<ContactFormState>(() => ({ request: null, hostMounted: false }));

let closed: (() => void) | undefined;

export const contactFormActions = {
  present(request: ContactFormRequest): Promise<void> {
    const { hostMounted, request: shown } = useContactFormStore.getState();
    if (!hostMounted) return Promise.reject(new Error("Nothing here can show the contact form"));
    if (shown) return Promise.reject(new Error("A contact form is open already"));
    if (request.mode === "edit" && !findContact(request.contactId))
      return Promise.reject(new Error("The contact does not exist"));
    useContactFormStore.setState({ request });
    return new Promise((resolve) => {
      closed = resolve;
    });
  },
  close(): void {
    useContactFormStore.setState({ request: null });
    closed?.();
    closed = undefined;
  },
  /** For the host's mount effect. */
  attachHost(): () => void {
    useContactFormStore.setState({ hostMounted: true });
    return () => {
      useContactFormStore.setState({ hostMounted: false });
      contactFormActions.close();
    };
  },
};
