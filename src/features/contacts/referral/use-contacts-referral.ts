/*
 * Runs the invitation of friends: it holds whether the sheet is open, and starts a share by text
 * message or by link. Both ways go through one runner, which blocks a second share and closes the
 * sheet afterwards if that is due. The state values drive the display, while the ref holds what
 * the handlers must know at once.
 */
import { t } from "@lingui/core/macro";
import { useRef, useState } from "react";
import { GET_APP_WEB_URL, type ShareStatus, shareText, shareToSMS } from "#/src/foundation/sharing";

const context = "referral";

/**
 * A function, so that the text is translated at the time of the share and not when the module
 * loads.
 */
const inviteText = () =>
  t`I use Mavu to caption my calls. It's FCC-certified and 100% free. Check it out. ${GET_APP_WEB_URL}`;

const shareReferralViaSMS = () => shareToSMS({ context, text: inviteText() });
const shareReferralLink = () =>
  shareText({ context, subject: t`Mavu Captions My Calls for Free! Try It Out!`, text: inviteText() });

/** The sheet for inviting friends. Only one share runs at a time, and the sheet closes when it has succeeded. */
export function useContactsReferral() {
  const [isReferralSheetPresented, setIsPresented] = useState(false);
  const [isReferralShareInProgress, setIsInProgress] = useState(false);
  /** If the user closes the sheet during a share, it closes when the share has ended. */
  const share = useRef({ isRunning: false, isCloseRequested: false });

  const runReferralShare = async (action: () => Promise<ShareStatus>) => {
    if (share.current.isRunning) return;
    share.current = { isRunning: true, isCloseRequested: false };
    setIsInProgress(true);
    // Stays undefined if the action rejects: the sheet then remains open unless a close was
    // requested, and the error goes on to the caller.
    let status: ShareStatus | undefined;
    try {
      status = await action();
    } finally {
      // Must be read before the next line resets it.
      const { isCloseRequested } = share.current;
      share.current = { isRunning: false, isCloseRequested: false };
      setIsInProgress(false);
      if (status === "completed" || isCloseRequested) setIsPresented(false);
    }
  };

  return {
    isReferralSheetPresented,
    isReferralShareInProgress,
    handleReferral(): void {
      if (!share.current.isRunning) share.current.isCloseRequested = false;
      setIsPresented(true);
    },
    closeReferralSheet(): void {
      if (share.current.isRunning) share.current.isCloseRequested = true;
      else setIsPresented(false);
    },
    handleReferralTextMessagePress: () => runReferralShare(shareReferralViaSMS),
    handleReferralLinkPress: () => runReferralShare(shareReferralLink),
  };
}
