import { t } from "@lingui/core/macro";
import { wait } from "#/packages/core/wait";
import { type ToastId, toast } from "#/src/design-system/toast";
import { openSupportConversation, openSupportHome } from "#/src/foundation/external-links";
import { getLogger } from "#/src/foundation/logger";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { appState } from "#/src/platform/app-state";
import { createSupportReplyDedupKeys } from "#/src/services/notifications/support-replies";
import { getSupportState, supportActions } from "#/src/services/support/support-store";

export const SUPPORT_NEW_REPLY_EVENT = "user.support_new_reply";

const DEEP_LINK_WINDOW_MS = 10_000;
const FOREGROUND_WAIT_MS = 250;
const PUSH_WINDOW_S = 30;
const BURST_WINDOW_MS = 3000;
const TOAST_MS = 8000;

const logger = getLogger("support-reply");

interface SupportNewReplyPayload {
  user_id: string;
  conversation_id: string;
  message: string;
  author_name?: string;
  author_type: "admin" | "operator";
}

/** Replies in quick succession share one toast, which counts them. */
interface SupportBurstState {
  toastId: ToastId | undefined;
  /** When that toast was shown, in epoch milliseconds. */
  lastAt: number;
  count: number;
  /** Absent when the replies came from more than one. */
  conversationId: string | undefined;
}

export const createSupportBurstState = (): SupportBurstState => ({
  toastId: undefined,
  lastAt: 0,
  count: 0,
  conversationId: undefined,
});

export const resetSupportBurstState = (state: SupportBurstState): void =>
  void Object.assign(state, createSupportBurstState());

function isReply(payload: unknown): payload is SupportNewReplyPayload {
  if (typeof payload !== "object" || payload === null) return false;
  const { user_id, conversation_id, message, author_name, author_type } = payload as Record<string, unknown>;
  return (
    [user_id, conversation_id, message].every((field) => typeof field === "string") &&
    (author_name === undefined || typeof author_name === "string") &&
    (author_type === "admin" || author_type === "operator")
  );
}

/** The payload for the log, without the text of the message. */
const describe = (payload: unknown) =>
  JSON.stringify(payload, (key, value) =>
    key === "message" && typeof value === "string" ? `${value.length} characters` : value,
  );

/** The user reads the conversation, or is about to. */
function isInSight(conversationId: string): boolean {
  const { isScreenOpen, recentDeepLinkConversationId, recentDeepLinkAt } = getSupportState();
  const isOpening =
    recentDeepLinkConversationId === conversationId && Date.now() - recentDeepLinkAt < DEEP_LINK_WINDOW_MS;
  return isScreenOpen || isOpening;
}

function wasShownByPhone(keys: string[]): boolean {
  try {
    return keys.some((key) => MavuAppBridge.wasSupportPushDelivered(key, PUSH_WINDOW_S));
  } catch (error) {
    logger.warn("MAVU_SUPPORT wasSupportPushDelivered failed — falling through to toast", { error });
    return false;
  }
}

function announce(
  { conversation_id: conversationId, message }: SupportNewReplyPayload,
  burst: SupportBurstState,
) {
  const now = Date.now();
  const joins = burst.toastId !== undefined && now - burst.lastAt < BURST_WINDOW_MS;
  const nextCount = joins ? burst.count + 1 : 1;
  const isOneConversation = !joins || burst.conversationId === conversationId;
  if (joins && burst.toastId !== undefined) toast.dismiss(burst.toastId);
  const toastId = toast.info(joins ? t`${nextCount} new support replies` : t`New Message from Mavu Support`, {
    description: isOneConversation ? message || t`New support reply` : t`Open Support to view them.`,
    duration: TOAST_MS,
    action: {
      label: t`Open`,
      onClick: () => (isOneConversation ? openSupportConversation(conversationId) : openSupportHome()),
    },
  });
  Object.assign(burst, {
    toastId,
    lastAt: now,
    count: nextCount,
    conversationId: isOneConversation ? conversationId : undefined,
  } satisfies SupportBurstState);
}

/** Tells the user of an answer of the support team, unless they see it anyway. */
export async function handleSupportReply(
  payload: unknown,
  { burst }: { burst: SupportBurstState },
): Promise<void> {
  if (!isReply(payload)) {
    logger.warn("MAVU_SUPPORT dropped malformed payload", { payload: describe(payload) });
    return;
  }
  const { conversation_id: conversationId, author_name: authorName, message } = payload;
  if (isInSight(conversationId)) return;
  if (appState.current() === "active") {
    // A push of the same reply may arrive now. The app hides it and clears the phone's record, which takes a moment.
    await wait(FOREGROUND_WAIT_MS);
    if (isInSight(conversationId)) return;
  }
  const isKnown = wasShownByPhone(createSupportReplyDedupKeys({ conversationId, message, authorName }));
  supportActions.bumpUnread();
  if (!isKnown) announce(payload, burst);
}
