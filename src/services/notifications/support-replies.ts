const normalize = (text: string | null | undefined) => text?.replace(/\s+/g, " ").trim() || null;

interface SupportReply {
  conversationId: string | null | undefined;
  message: string | null | undefined;
  authorName?: string | null;
}

/** The names under which the phone remembers that it has shown a reply, the exact one first. */
export function createSupportReplyDedupKeys({ conversationId, message, authorName }: SupportReply): string[] {
  const [conversation, text, author] = [conversationId, message, authorName].map(normalize);
  if (!conversation || !text) return [];
  const withoutAuthor = `${conversation}||${text}`;
  return author ? [`${conversation}|${author}|${text}`, withoutAuthor] : [withoutAuthor];
}

/** A push puts its author's name before the message. */
export function visibleSupportMessageFromPushAlert(
  alert: string | null | undefined,
  authorName?: string | null,
): string | null {
  const text = normalize(alert);
  const prefix = `${normalize(authorName) ?? ""}:`;
  return text && prefix !== ":" && text.startsWith(prefix) ? normalize(text.slice(prefix.length)) : text;
}
