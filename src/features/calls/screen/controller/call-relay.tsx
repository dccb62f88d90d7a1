import { View } from "react-native";
import { OrderedMap } from "#/packages/core/ordered-map";
import { useSettings } from "#/src/api/queries/settings";
import { CallState } from "#/src/platform/rtc/contract";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { getStatusBarHeight, useInsets } from "#/src/platform/window";
import { selectActiveCall } from "../../engine/selectors";
import { useCallStore } from "../../engine/store";
import type { TranscriptMessages } from "../../engine/types";
import { useOffersBannerRoom } from "../../incoming/banner-room";
import { IncomingCallBanner } from "../../incoming/incoming-call-banner";
import { CallMoreOptionsSheet } from "../../more-options/sheet";
import { MavuRelayCallView } from "..";
import { useCallRelayContext } from "./call-relay-context";
import { selectRelayCallMessages } from "./relay-call-messages";

const STATUS_BAR_HEIGHT = 24;
const NO_MESSAGES: TranscriptMessages = OrderedMap.empty();

/** The only one to be drawn anew for each word and each letter. */
function RelayCall({ statusBarHeightDp }: { statusBarHeightDp: number }) {
  const props = useCallRelayContext();
  const messages = useCallStore((state) => selectActiveCall(state)?.messages ?? NO_MESSAGES);
  const draft = useCallStore((state) => selectActiveCall(state)?.draft ?? "");
  const showMySpeech = useSettings((settings) => settings.transcribe_quendo_side).data ?? false;
  return (
    <MavuRelayCallView
      {...props}
      draft={draft}
      messages={selectRelayCallMessages(messages, { showMySpeech })}
      statusBarHeightDp={statusBarHeightDp}
    />
  );
}

/** The screen of a live call. Whoever else calls has a place of their own above it. */
export function CallRelay() {
  const { callState, suppressKeyboardAvoidance: isSheetOpen } = useCallRelayContext();
  const { top } = useInsets();
  const statusBarHeight = top || getStatusBarHeight() || STATUS_BAR_HEIGHT;
  const hasBannerRoom = callState === CallState.Connected && !isSheetOpen;
  useOffersBannerRoom(hasBannerRoom);
  const caller = useRingerStore(({ ringing }) => (hasBannerRoom ? ringing[0] : undefined));
  return (
    <>
      {caller ? (
        <View style={{ paddingTop: statusBarHeight }}>
          <IncomingCallBanner key={caller.callId} call={caller} />
        </View>
      ) : null}
      <View className="flex-1">
        <RelayCall statusBarHeightDp={caller ? 0 : statusBarHeight} />
      </View>
      <CallMoreOptionsSheet />
    </>
  );
}
