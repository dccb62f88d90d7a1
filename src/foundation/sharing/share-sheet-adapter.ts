/*
 * Carries out sharing through the phone's share sheet and, for SMS, by opening a link. Rejections
 * of either are turned into a result with the status "cancelled" or "failed", so callers read the
 * status instead of catching. Writing a file goes straight to the cache files, and its rejection
 * reaches the caller.
 */
import { cacheFiles } from "#/src/platform/cache-files";
import { linking } from "#/src/platform/linking";
import { shareSheet } from "#/src/platform/share-sheet";
import { resetAtSignOut } from "../storage/sign-out-resets";
import type { ShareAdapter, ShareResult } from ".";

// The phone's next user must not find the files that this one has shared.
resetAtSignOut("shared-files", cacheFiles.deleteAll);

const CANCELLATION_CODES = ["E_USER_CANCELLED", "E_CANCELLED"];
/**
 * Looked for inside the message, so "Oops: User canceled it" counts as well.
 */
const CANCELLATION_MESSAGES = ["User did not share", "User canceled", "User cancelled"];

function classifyError(error: unknown): ShareResult {
  // Object() makes an empty object of null or undefined, which couldn't be destructured; such a
  // rejection then counts as failed.
  const { code, message } = Object(error) as { code?: unknown; message?: unknown };
  const isCancellation =
    (typeof code === "string" && CANCELLATION_CODES.includes(code)) ||
    (typeof message === "string" && CANCELLATION_MESSAGES.some((text) => message.includes(text)));
  return isCancellation ? { status: "cancelled" } : { status: "failed", error };
}

const completed = (target?: string): ShareResult => ({ status: "completed", target });

export const shareSheetAdapter: ShareAdapter = {
  shareText: ({ text, url, subject }) =>
    shareSheet.open({ message: text, url, subject }).then(({ target }) => completed(target), classifyError),

  shareFile: ({ path, mimeType, subject, message }) =>
    shareSheet
      .open({ url: path, type: mimeType, subject, message, excludedActivityTypes: ["copyToPasteBoard"] })
      .then(({ target }) => completed(target), classifyError),

  shareToSMS: async ({ text, recipient = "" }) => {
    // Messaging apps read the plus sign of a number only as it stands.
    const number = encodeURIComponent(recipient.trim()).replaceAll("%2B", "+");
    try {
      // The text is encoded because a bare "&" or "#" would end the body early: "Fish & chips"
      // becomes "Fish%20%26%20chips".
      await linking.openURL(`sms:${number}?body=${encodeURIComponent(text)}`);
      // Says that the link was opened; whether the user then sends the message isn't known here.
      return completed("sms");
    } catch (error) {
      return { ...classifyError(error), target: "sms" };
    }
  },

  writeShareFile: cacheFiles.writeText,
};
