export interface FeedbackLink {
  label: string;
  onPress: () => void;
  accessibilityHint: string;
  testID: string;
}

export interface Feedback {
  title?: string;
  message: string;
  /** Another way on, said after the message: "…, or contact us." */
  action?: FeedbackLink;
  /** Ends the message's own sentence, in place of `action`. */
  inlineAction?: FeedbackLink;
}

/** What the card reads, cut so that the link ends its last sentence. */
export function composeFeedback({ title, message, action, inlineAction }: Feedback) {
  if (!action || inlineAction) return { title, body: message, joiner: " ", link: inlineAction };
  const end = title ? 0 : message.indexOf(". ") + 1;
  const body = message.slice(end).trimStart().replace(/\.$/, "");
  return { title: title || message.slice(0, end), body, joiner: ", or ", link: action };
}
