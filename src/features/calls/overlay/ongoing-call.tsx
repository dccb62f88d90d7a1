import { t } from "@lingui/core/macro";
import { useEffect } from "react";
import { setOngoingCall } from "#/src/platform/ongoing-call";
import { ChannelId, setupNotificationChannels } from "#/src/services/notifications/channels";
import { endCall } from "../engine/end-call";
import { getCallParticipantTitle } from "../engine/participant-names";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallStoreState } from "../engine/types";
import { LIVE_STATES } from "./relay-call-keep-awake";

/** Whom the user is talking to, as long as any call lives. */
function selectTitle(state: CallStoreState): string | undefined {
  const live = [...state.calls.values()].filter((call) => LIVE_STATES.includes(call.state));
  const active = selectActiveCall(state);
  const call = active && live.includes(active) ? active : live[0];
  return call && getCallParticipantTitle(call);
}

/** The phone says that a call goes on, and lets the app work on for it behind others. */
export function OngoingCall() {
  const title = useCallStore(selectTitle);
  useEffect(() => {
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
  }, [title]);
  useEffect(
    () => () => {
      // Android may draw the screens anew in the middle of a call.
      if (selectTitle(useCallStore.getState()) === undefined) setOngoingCall(undefined);
    },
    [],
  );
  return null;
}
