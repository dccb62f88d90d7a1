import { useState } from "react";
import { View } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { Text } from "#/src/design-system/text";
import { dismissKeyboard, useKeyboardAnimation, useKeyboardVisible } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { CallHeader, pendingStatus } from "./call-header";
import { Composer } from "./composer/composer";
import { useWaitMessages } from "./composer/use-wait-messages";
import type { MavuRelayCallViewProps } from "./contract";
import { AudioDeviceList } from "./controls/audio-device-list";
import { isSpeakerSwitch, ROUTE_ICONS, routeLabel } from "./controls/audio-routes";
import { CallControl, CallControls } from "./controls/call-controls";
import { ToneKeypad } from "./controls/tone-keypad";
import { fill } from "./fill";
import { KEEPS_FOCUS } from "./keep-focus";
import { CallNotices } from "./notices";
import { PendingCall } from "./pending-call";
import { Transcript } from "./transcript/transcript";
import { useComposerFocus } from "./use-composer-focus";
import { useKept } from "./use-kept";

type Input = "keyboard" | "keypad" | "audio";

/** The phone's keyboard pushes the call up; otherwise its content ends above the phone's own bar. */
function BottomRoom({ keyboard }: { keyboard: boolean }) {
  const { height } = useKeyboardAnimation();
  const { bottom } = useInsets();
  const style = useAnimatedStyle(() => ({ height: Math.max(bottom, keyboard ? height.get() : 0) }));
  return <Animated.View style={style} />;
}

export function RelayCallView(props: MavuRelayCallViewProps) {
  const { audioDevices, messages, selectedAudioDevice, transcriptFontSize } = props;
  const strings = useKept(props.strings);
  const [input, setInput] = useState<Input>("keyboard");
  const { composer, rememberTyping } = useComposerFocus(props);
  const { isAsking, typed } = useWaitMessages(props);
  const showLabels = !useKeyboardVisible() && input === "keyboard";
  const pending = pendingStatus(props.callState, false, strings);

  const open = (next: Input) => {
    if (next !== "keyboard") dismissKeyboard();
    setInput(next);
  };
  const toggle = (which: Input) => open(input === which ? "keyboard" : which);
  const route = selectedAudioDevice?.routeIcon;

  return (
    <View
      className={cn("absolute inset-0 flex-1 bg-neutral-strong", props.className)}
      style={[{ paddingTop: props.statusBarHeightDp }, props.style]}
    >
      <CallHeader {...props} strings={strings} />
      {pending && messages.size === 0 ? (
        <PendingCall status={pending} fontSize={transcriptFontSize} />
      ) : (
        <Transcript
          messages={messages}
          localUserId={props.localUserId}
          participants={props.participants}
          fontSize={transcriptFontSize}
          uncertainCaptionsSince={props.uncertainCaptionsSince}
          strings={strings}
        />
      )}
      <View {...KEEPS_FOCUS} className="gap-3 border-neutral-weaker border-t px-3 pt-3 pb-3">
        <CallNotices {...props} strings={strings} />
        {isAsking ? (
          <Text
            variant="footnoteNormal"
            accessibilityLiveRegion="polite"
            className="px-3 text-neutral-strong"
          >
            {props.waitIndicatorText}
          </Text>
        ) : null}
        <CallControls>
          <CallControl
            icon={input === "keypad" ? "keyboard" : "dial"}
            label={input === "keypad" ? strings.keyboardLabel : strings.keypadLabel}
            accessibilityLabel={fill(strings.inputActionTemplate, {
              label: input === "keypad" ? strings.keyboardLabel : strings.keypadLabel,
            })}
            showLabel={showLabels}
            onPress={() => toggle("keypad")}
          />
          <CallControl
            icon={props.muted ? "mute" : "microphone"}
            label={props.muted ? strings.unmuteLabel : strings.muteLabel}
            selected={props.muted}
            disabled={props.micDisabled}
            showLabel={showLabels}
            onPress={() => props.onMuteToggle()}
          />
          <CallControl
            icon="phone-hangup"
            label={strings.endCallLabel}
            variant="red"
            showLabel={showLabels}
            onPress={() => props.onEndCallPress()}
          />
          <CallControl
            icon={route ? ROUTE_ICONS[route] : "speaker"}
            label={route ? routeLabel(route, strings) : strings.fallbackAudioLabel}
            accessibilityLabel={`${strings.audioRouteLabel}, ${route ? routeLabel(route, strings) : strings.fallbackAudioLabel}`}
            accessibilityHint={isSpeakerSwitch(audioDevices) ? undefined : strings.audioRouteHint}
            selected={route === "speaker"}
            showLabel={showLabels}
            onPress={() => (isSpeakerSwitch(audioDevices) ? props.onAudioRoutePress() : toggle("audio"))}
          />
          <CallControl
            icon="ellipsis"
            label={strings.callOptionsLabel}
            showLabel={showLabels}
            onPress={() => {
              rememberTyping();
              props.onCallOptionsPress();
            }}
          />
        </CallControls>
        {input === "keypad" ? (
          <ToneKeypad
            info={strings.dtmfInfo}
            disabled={!props.sendActionsEnabled}
            onDigit={(digit) => props.onSendDtmfDigit({ digit })}
          />
        ) : null}
        {input === "audio" ? (
          <AudioDeviceList
            devices={audioDevices}
            selectedId={selectedAudioDevice?.id}
            strings={strings}
            onSelect={(deviceId) => {
              props.onSelectAudioDevice({ deviceId });
              setInput("keyboard");
            }}
          />
        ) : null}
        {/* What was typed outlasts a look at the keypad. */}
        <View className={cn(input !== "keyboard" && "hidden")}>
          <Composer
            {...props}
            ref={composer}
            strings={strings}
            onFocus={() => setInput("keyboard")}
            onComposerTextChange={({ text }) => {
              typed(text);
              props.onComposerTextChange({ text });
            }}
          />
        </View>
      </View>
      <BottomRoom keyboard={!props.suppressKeyboardAvoidance} />
    </View>
  );
}
