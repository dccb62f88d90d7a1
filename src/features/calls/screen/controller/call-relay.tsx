import { View } from "react-native";
import { OrderedMap } from "#/packages/core/ordered-map";
import { useSettings } from "#/src/api/queries/settings";
import { CallState } from "#/src/platform/rtc/contract";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { selectActiveCall } from "../../engine/selectors";
import { useCallStore } from "../../engine/store";
import type { TranscriptMessages } from "../../engine/types";
import { useOffersBannerRoom, useSecondCaller } from "../../incoming/banner-room";
import { SecondCaller } from "../../incoming/second-caller";
import { CallMoreOptionsSheet } from "../../more-options/sheet";
import { MavuRelayCallView } from "..";
import { useCallRelayContext } from "./call-relay-context";
import { selectRelayCallMessages } from "./relay-call-messages";

const NO_MESSAGES: TranscriptMessages = OrderedMap.empty();

/** The only component that renders again with each word heard and each letter typed. */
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

/** The screen of a live call, with a second caller's banner above it. */
export function CallRelay() {
  const { callState, suppressKeyboardAvoidance: isSheetOpen } = useCallRelayContext();
  const statusBarHeight = useStatusBarHeight();
  useOffersBannerRoom(callState === CallState.Connected);
  const isAsked = useCallStore(({ callPreflightBlockerState }) => callPreflightBlockerState !== null);
  // The sheets that cover the call show the second caller themselves.
  const hasBanner = useSecondCaller() !== undefined && !isSheetOpen && !isAsked;
  return (
    <>
      {hasBanner ? <SecondCaller /> : null}
      <View className="flex-1">
        <RelayCall statusBarHeightDp={hasBanner ? 0 : statusBarHeight} />
      </View>
      <CallMoreOptionsSheet />
    </>
  );
}
