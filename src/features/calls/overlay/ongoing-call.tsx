import { t } from "@lingui/core/macro";
import { useEffect } from "react";
import { keepCallGoing } from "#/src/platform/ongoing-call";
import { ChannelId, setupNotificationChannels } from "#/src/services/notifications/channels";
import { endCall } from "../engine/end-call";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import { LIVE_STATES } from "./relay-call-keep-awake";

/** The phone says that a call goes on, and lets the app work on for it behind others. */
export function OngoingCall() {
  // One service for all calls: a second one couldn't be started from behind another app.
  const isLive = useCallStore(({ calls }) =>
    [...calls.values()].some(({ state }) => LIVE_STATES.includes(state)),
  );
  useEffect(() => {
    if (!isLive) return;
    const { displayName, otherSideNumber } = selectActiveCall(useCallStore.getState()) ?? {};
    return keepCallGoing({
      channelId: ChannelId.CallInProgress,
      makeChannel: setupNotificationChannels,
      title: displayName || otherSideNumber || t`Unknown caller`,
      body: t`Call In Progress`,
      endLabel: t`End call`,
      end: () => void endCall(),
    });
  }, [isLive]);
  return null;
}
