export interface FeedbackLink {
  label: string;
  onPress: () => void;
  accessibilityHint: string;
  testID: string;
}

export interface Feedback {
  title?: string;
  message: string;
  /** Another thing that the user can do, added to the message: "…, or contact us." */
  action?: FeedbackLink;
  /** A link that ends the message's last sentence. Used instead of `action`. */
  inlineAction?: FeedbackLink;
}

/** Splits the feedback into the parts that the card shows, so that the last sentence ends with the link. */
export function composeFeedback({ title, message, action, inlineAction }: Feedback) {
  if (!action || inlineAction) return { title, body: message, joiner: " ", link: inlineAction };
  const end = title ? 0 : message.indexOf(". ") + 1;
  const body = message.slice(end).trimStart().replace(/\.$/, "");
  return { title: title || message.slice(0, end), body, joiner: ", or ", link: action };
}
