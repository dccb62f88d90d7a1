import { OrderedMap } from "#/packages/core/ordered-map";
import { useSettings } from "#/src/api/queries/settings";
import { getStatusBarHeight, useInsets } from "#/src/platform/window";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { TranscriptMessages } from "../engine/types";
import { CallMoreOptionsSheet } from "../more-options/sheet";
import { MavuRelayCallView } from "../relay-view";
import { useCallRelayContext } from "./call-relay-context";
import { selectRelayCallMessages } from "./relay-call-messages";

const STATUS_BAR_HEIGHT = 24;
const NO_MESSAGES: TranscriptMessages = OrderedMap.empty();

/** The only one to be drawn anew for each word and each letter. */
function RelayCall() {
  const props = useCallRelayContext();
  const messages = useCallStore((state) => selectActiveCall(state)?.messages ?? NO_MESSAGES);
  const draft = useCallStore((state) => selectActiveCall(state)?.draft ?? "");
  const showMySpeech = useSettings((settings) => settings.transcribe_quendo_side).data ?? false;
  const { top } = useInsets();
  return (
    <MavuRelayCallView
      {...props}
      draft={draft}
      messages={selectRelayCallMessages(messages, { showMySpeech })}
      statusBarHeightDp={top || getStatusBarHeight() || STATUS_BAR_HEIGHT}
    />
  );
}

/** The screen of a live call. */
export const CallRelay = () => (
  <>
    <RelayCall />
    <CallMoreOptionsSheet />
  </>
);
