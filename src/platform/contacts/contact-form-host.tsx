/** A phone has contact forms of its own. */
export const ContactFormHost = () => null;
