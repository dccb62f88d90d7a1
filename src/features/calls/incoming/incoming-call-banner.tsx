import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { LiveRegion } from "#/src/design-system/live-region";
import { NameText } from "#/src/design-system/name-text";
import { useStrayPresses } from "#/src/design-system/stray-presses";
import { Text } from "#/src/design-system/text";
import { UNSEEN } from "#/src/design-system/unseen";
import type { IncomingCall } from "#/src/platform/rtc/ringer";
import { useHasRoomForNames } from "../screen/room-for-names";
import { useAnswer } from "./use-answer";
import { useCaller } from "./use-caller";
import { useConsequence } from "./use-consequence";

/** Shows a second caller during a call, and leaves the captions of that call in sight. */
export function IncomingCallBanner({ call }: { call: IncomingCall }) {
  const { t } = useLingui();
  const { name } = useCaller(call);
  const consequence = useConsequence();
  const { answer, isAnswering, hasFailed } = useAnswer(call);
  const { shield } = useStrayPresses();
  const isCramped = !useHasRoomForNames();
  const size = isCramped ? "size-11" : "size-13";
  const news = hasFailed ? t`Something went wrong. Please try again.` : t`Incoming call`;
  return (
    <View
      testID="incoming-call-banner"
      className={cn(
        "mx-2 flex-row items-center gap-3 rounded-3xl bg-neutral-weak pr-2 pl-4",
        isCramped ? "py-1" : "my-2 py-2",
      )}
    >
      <LiveRegion isUrgent accessible className="min-w-0 flex-1">
        <Text
          variant="footnoteNormal"
          maxFontSize={17}
          className={isCramped && !hasFailed ? UNSEEN : "text-neutral-strong"}
        >
          {news}
        </Text>
        <NameText variant="body1High" maxFontSize={22} className="text-neutral-strongest">
          {name}
        </NameText>
        {consequence && !isCramped ? (
          <Text variant="footnoteNormal" maxFontSize={17} className="text-neutral-strong">
            {consequence}
          </Text>
        ) : null}
      </LiveRegion>
      <IconButton variant="red" className={size} accessibilityLabel={t`Decline`} onPress={call.decline}>
        <Icon name="phone-hangup" className="text-white" />
      </IconButton>
      <IconButton
        variant="green"
        className={size}
        loading={isAnswering}
        accessibilityLabel={t`Answer`}
        accessibilityHint={consequence}
        onPress={answer}
      >
        <Icon name="phone-filled" className="text-white" />
      </IconButton>
      {shield}
    </View>
  );
}
