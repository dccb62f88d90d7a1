import { useLingui } from "@lingui/react/macro";
import type { RefObject } from "react";
import { View } from "react-native";
import Animated, { FadeIn } from "react-native-reanimated";
import { LiveRegion } from "#/src/design-system/live-region";
import { SegmentedPicker } from "#/src/design-system/segmented-picker";
import { Spinner } from "#/src/design-system/spinner";
import { Text } from "#/src/design-system/text";
import { UNSEEN } from "#/src/design-system/unseen";
import { MavuTranscriptsListView } from "../list-view";
import type { TranscriptsTab } from "./use-tab-transcripts";
import { useTranscriptsBodyController } from "./use-transcripts-body-controller";
import type { TranscriptsController } from "./use-transcripts-controller";

/** Transcripts are read from the phone: only a wait that can be noticed is shown. */
const SPINNER_DELAY_MS = 400;

function TranscriptsEmptyState({ tab }: { tab: TranscriptsTab }) {
  const { t } = useLingui();
  return (
    <LiveRegion className="p-5">
      <Text className="text-neutral-strong">
        {tab === "calls"
          ? t`Here you'll see all your call transcripts. Place a call to see how it works.`
          : t`Here you'll see all your Live Transcribe sessions. Start one to see how it works.`}
      </Text>
    </LiveRegion>
  );
}

interface TranscriptsBodyProps {
  ctrl: TranscriptsController;
  focusRef: RefObject<View | null>;
}

export function TranscriptsBody({ ctrl, focusRef }: TranscriptsBodyProps) {
  const { t } = useLingui();
  const body = useTranscriptsBodyController(ctrl);
  return (
    <View className="flex-1 px-4 pt-2 pb-4" onLayout={body.handleWrapperLayout}>
      <View
        ref={focusRef}
        accessible
        accessibilityRole="header"
        accessibilityLabel={t`Transcripts`}
        accessibilityHint={t`Choose a tab and select a transcript to view`}
        className={UNSEEN}
      />
      {body.showSegmentedControl ? (
        <View className="pt-2 pb-1">
          <SegmentedPicker options={body.tabOptions} value={body.tab} onValueChange={body.handleTabChange} />
        </View>
      ) : null}
      {ctrl.isLoading ? (
        <Animated.View entering={FadeIn.delay(SPINNER_DELAY_MS)} className="pt-16">
          <Spinner size="large" />
        </Animated.View>
      ) : (
        <View className="mt-3 shrink overflow-hidden rounded-3xl bg-transparent-fills-thick">
          {body.showEmpty ? (
            <TranscriptsEmptyState tab={body.tab} />
          ) : (
            // Each tab is read from its top.
            <MavuTranscriptsListView key={body.tab} {...body.listProps} />
          )}
        </View>
      )}
    </View>
  );
}
