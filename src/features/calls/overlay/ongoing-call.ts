import { t } from "@lingui/core/macro";
import { setOngoingCall } from "#/src/platform/ongoing-call";
import { ChannelId, setupNotificationChannels } from "#/src/services/notifications/channels";
import { endCall } from "../engine/end-call";
import { getCallParticipantTitle } from "../engine/participant-names";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallEntry, CallStoreState } from "../engine/types";
import { CallOverlayState, getCallOverlayState } from "./call-overlay-state";

const LIVE: readonly CallOverlayState[] = [CallOverlayState.Connecting, CallOverlayState.Active];
const isLive = (call: CallEntry) => LIVE.includes(getCallOverlayState({ activeCall: call }));

/** The other side of the user's live call; undefined without one. */
function selectTitle(state: CallStoreState): string | undefined {
  const live = [...state.calls.values()].filter(isLive);
  const active = selectActiveCall(state);
  const call = active && live.includes(active) ? active : live[0];
  return call && getCallParticipantTitle(call);
}

/**
 * Shows Android's notification of a running call, which lets the app go on working in the background. Works without
 * screens, since Android may remove them before the call ends.
 */
export function followOngoingCall(): void {
  let shown: string | undefined;
  useCallStore.subscribe((state) => {
    const title = selectTitle(state);
    if (title === shown) return;
    shown = title;
    setOngoingCall(
      title === undefined
        ? undefined
        : {
            channelId: ChannelId.CallInProgress,
            makeChannel: setupNotificationChannels,
            title,
            body: t`Call In Progress`,
            endLabel: t`End call`,
            end: () => void endCall(),
          },
    );
  });
}
