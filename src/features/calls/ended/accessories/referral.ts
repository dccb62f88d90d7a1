import { t } from "@lingui/core/macro";
import { GET_APP_WEB_URL, shareText } from "#/src/foundation/sharing";
import { callEndedPromotionActions } from "../promotion-store";

/** Lets the user invite somebody; a completed share keeps the invitation away for a while. */
export async function shareReferral(): Promise<void> {
  const status = await shareText({
    context: "referral",
    subject: t`Invite friends to Mavu`,
    text: t`Check out Mavu. I'm using it to caption my phone calls. It's free. ${GET_APP_WEB_URL}`,
  });
  if (status === "completed") callEndedPromotionActions.setReferralPromotionLastSharedAt(Date.now());
}
