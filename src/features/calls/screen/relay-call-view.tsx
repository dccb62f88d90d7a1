import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { useSteadyProps } from "#/src/design-system/use-steady-props";
import { BelowTranscript } from "./below-transcript";
import { CallDock } from "./call-dock";
import { CallHeader, pendingStatus } from "./call-header";
import { Transcript } from "./captions/transcript";
import type { MavuRelayCallViewProps } from "./contract";
import { PendingCall } from "./pending-call";
import { useHasRoomForNames } from "./room-for-names";

export function RelayCallView({ messages, draft, elapsedSeconds, ...others }: MavuRelayCallViewProps) {
  const props = useSteadyProps(others);
  const { callState, strings, transcriptFontSize } = props;
  const hasRoomForNames = useHasRoomForNames();
  const pending = pendingStatus(callState, false, strings);

  return (
    <View
      className={cn("absolute inset-0 flex-1 bg-neutral-strong", props.className)}
      style={[{ paddingTop: props.statusBarHeightDp }, props.style]}
    >
      {hasRoomForNames ? <CallHeader {...props} elapsedSeconds={elapsedSeconds} /> : null}
      {pending && messages.size === 0 ? (
        <PendingCall status={pending} fontSize={transcriptFontSize} />
      ) : (
        <Transcript
          // A new transcript for each call: a swap shows the other call's words.
          key={props.nativeCallId}
          messages={messages}
          localUserId={props.localUserId}
          participants={props.participants}
          fontSize={transcriptFontSize}
          uncertainCaptionsSince={props.uncertainCaptionsSince}
          strings={strings}
        />
      )}
      <BelowTranscript hasOptions={props.suppressKeyboardAvoidance}>
        <CallDock {...props} draft={draft} />
      </BelowTranscript>
    </View>
  );
}
