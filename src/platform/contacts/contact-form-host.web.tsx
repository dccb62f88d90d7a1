import { useEffect } from "react";
import { ContactForm } from "./contact-form";
import { contactFormActions, useContactFormStore } from "./contact-form-store";

/** Shows the phone's contact forms over the app; the forms can be asked for only while it is mounted. */
export function ContactFormHost() {
  const request = useContactFormStore((state) => state.request);
  useEffect(() => contactFormActions.attachHost(), []);
  return request ? <ContactForm request={request} /> : null;
}
