import { Trans, useLingui } from "@lingui/react/macro";
import { Button } from "#/src/design-system/button";
import { useCallEndedContext } from "../call-ended-context";
import { NoticeCard } from "./notice-card";
import { CallEndedNoticeButtonText, CallEndedNoticeText } from "./notice-text";
import { CallEndedAccessoryId } from "./types";

export function ReferralPromotionAccessory() {
  const { t } = useLingui();
  const { onSharePress } = useCallEndedContext().accessoryContext.referralPromotion;
  return (
    <NoticeCard
      id={CallEndedAccessoryId.ReferralPromotion}
      variant="brand"
      icon="share"
      title={t`Invite friends to Mavu`}
      testID="call-ended-accessory::referral-promotion"
    >
      <CallEndedNoticeText>
        <Trans>Love using Mavu? Share it with your friends or family and help them stay connected.</Trans>
      </CallEndedNoticeText>
      <Button
        size="sm"
        testID="call-ended-accessory::referral-promotion-cta"
        onPress={() => void onSharePress()}
      >
        <CallEndedNoticeButtonText>
          <Trans>Share Invite link</Trans>
        </CallEndedNoticeButtonText>
      </Button>
    </NoticeCard>
  );
}
