import { Trans, useLingui } from "@lingui/react/macro";
import { NoticeCard } from "./notice-card";
import { CallEndedNoticeText } from "./notice-text";
import { CallEndedAccessoryId } from "./types";

export function FailedNoticeAccessory() {
  const { t } = useLingui();
  return (
    <NoticeCard
      id={CallEndedAccessoryId.FailedNotice}
      variant="error"
      icon="info-filled"
      title={t`We Couldn't Complete the call`}
    >
      <CallEndedNoticeText>
        <Trans>The call ended before it completed. You can try again from recents or call back now.</Trans>
      </CallEndedNoticeText>
    </NoticeCard>
  );
}
