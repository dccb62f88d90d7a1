import { View } from "react-native";
import { NameText } from "#/src/design-system/name-text";
import { Text } from "#/src/design-system/text";
import { CallState } from "#/src/platform/rtc/contract";
import type { MavuRelayCallViewProps, RelayCallStrings } from "./contract";
import { fill, formatElapsed } from "./fill";

type CallHeaderProps = Pick<
  MavuRelayCallViewProps,
  "callState" | "elapsedSeconds" | "isReconnecting" | "strings" | "title"
>;

/** What the call is waiting for; nothing once its parties can hear each other. */
export function pendingStatus(
  callState: CallState,
  isReconnecting: boolean,
  strings: RelayCallStrings,
): string | undefined {
  if (isReconnecting) return strings.reconnecting;
  if (callState === CallState.Initiating) return strings.startingCall;
  if (callState === CallState.Ringing) return strings.ringing;
  if (callState === CallState.Connecting) return strings.connecting;
  return undefined;
}

export function CallHeader({ callState, elapsedSeconds, isReconnecting, strings, title }: CallHeaderProps) {
  const name = title.trim() || strings.fallbackTitle;
  const pending = pendingStatus(callState, isReconnecting, strings);
  const duration = formatElapsed(elapsedSeconds);
  return (
    <View className="min-h-12 flex-row items-center gap-3 border-neutral-weaker border-b px-5 py-2">
      <NameText
        variant="ppmoriSubheadingHigh"
        maxFontSize={24}
        // A call with several people shows all their names.
        numberOfLines={2}
        role="heading"
        // After one of two calls has ended, a screen reader says whom the user is now talking to.
        accessibilityLiveRegion="polite"
        accessibilityLabel={fill(strings.callDetailsTemplate, { title: name })}
        className="flex-1 text-neutral-strongest"
      >
        {name}
      </NameText>
      <Text
        variant="body2Normal"
        maxFontSize={22}
        accessibilityLabel={pending ?? fill(strings.durationTemplate, { duration })}
        className="text-neutral-strong tabular-nums"
      >
        {pending ?? duration}
      </Text>
    </View>
  );
}
