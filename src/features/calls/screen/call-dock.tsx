import { useState } from "react";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { screenHasChanged } from "#/src/design-system/stray-presses";
import { Text } from "#/src/design-system/text";
import { dismissKeyboard, PRESS_KEEPS_FOCUS, useKeyboardVisible } from "#/src/platform/keyboard";
import { Composer } from "./composer/composer";
import { useWaitMessages } from "./composer/use-wait-messages";
import type { MavuRelayCallViewProps } from "./contract";
import { AudioDeviceList } from "./controls/audio-device-list";
import { CallControl, CallControls } from "./controls/call-controls";
import { HeldEnd } from "./controls/held-end";
import { isSpeakerSwitch, ROUTE_ICONS, routeLabel } from "./controls/route-labels";
import { ToneKeypad } from "./controls/tone-keypad";
import { fill } from "./fill";
import { CallNotices } from "./notices";
import { useComposerFocus } from "./use-composer-focus";

/** What stands in the place of the phone's keyboard. */
type Panel = "keyboard" | "keypad" | "audio";

/** The lower part of the screen, in reach of a thumb: notices, the call's controls and the text field. */
export function CallDock(props: Omit<MavuRelayCallViewProps, "elapsedSeconds" | "messages">) {
  const { audioDevices, selectedAudioDevice, strings } = props;
  // A panel belongs to one call: a digit typed for its menu must not be sent to the next call.
  const [opened, setOpened] = useState<{ callName: string; panel: Panel }>();
  const panel = opened?.callName === props.callName ? opened.panel : "keyboard";
  const setPanel = (next: Panel) => {
    if (next === panel) return;
    setOpened({ callName: props.callName, panel: next });
    // The panel moves the controls: a second press at the same place would hit another button.
    screenHasChanged();
  };
  const { composer, rememberTyping } = useComposerFocus(props);
  const { isAsking, typed } = useWaitMessages(props);
  // The keyboard and the panels need the room.
  const showLabels = !useKeyboardVisible() && panel === "keyboard";

  const toggle = (which: Panel) => {
    const next = panel === which ? "keyboard" : which;
    if (next !== "keyboard") dismissKeyboard();
    setPanel(next);
  };
  const inputLabel = panel === "keypad" ? strings.keyboardLabel : strings.keypadLabel;
  const route = selectedAudioDevice?.routeIcon;
  const audioLabel = route ? routeLabel(route, strings) : strings.fallbackAudioLabel;

  return (
    <View {...PRESS_KEEPS_FOCUS} role="group" className="gap-3 border-neutral-weaker border-t px-3 pt-3 pb-3">
      {isAsking ? (
        // Drawn over the free space under the transcript's last line, so that no caption moves.
        <Text
          variant="footnoteNormal"
          maxFontSize={20}
          numberOfLines={1}
          accessibilityLiveRegion="polite"
          className="absolute inset-x-0 bottom-full bg-neutral-strong px-5 pb-1 text-neutral-strong"
        >
          {props.waitIndicatorText}
        </Text>
      ) : null}
      <CallNotices {...props} />
      <CallControls>
        <CallControl
          icon={panel === "keypad" ? "keyboard" : "dial"}
          label={inputLabel}
          accessibilityLabel={fill(strings.inputActionTemplate, { label: inputLabel })}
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
          // A new button for each call: a press that began in one call must not end the next.
          key={props.callName}
          icon="phone-hangup"
          label={strings.endCallLabel}
          variant="red"
          showLabel={showLabels}
          onPress={() => props.onEndCallPress()}
          shield={<HeldEnd />}
        />
        <CallControl
          icon={route ? ROUTE_ICONS[route] : "speaker"}
          label={audioLabel}
          accessibilityLabel={`${strings.audioRouteLabel}, ${audioLabel}`}
          accessibilityHint={isSpeakerSwitch(audioDevices) ? undefined : strings.audioRouteHint}
          selected={route === "speaker"}
          disabled={audioDevices.length === 0}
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
      {panel === "keypad" ? (
        <ToneKeypad
          info={strings.dtmfInfo}
          disabled={!props.sendActionsEnabled}
          onDigit={(digit) => props.onSendDtmfDigit({ digit })}
        />
      ) : null}
      {panel === "audio" ? (
        <AudioDeviceList
          devices={audioDevices}
          selectedId={selectedAudioDevice?.id}
          strings={strings}
          onSelect={(deviceId) => {
            props.onSelectAudioDevice({ deviceId });
            setPanel("keyboard");
          }}
        />
      ) : null}
      {/* Only hidden behind another panel, so that the typed text stays. */}
      <View className={cn(panel !== "keyboard" && "hidden")}>
        <Composer
          {...props}
          ref={composer}
          onFocus={() => setPanel("keyboard")}
          onComposerTextChange={({ text }) => {
            typed(text);
            props.onComposerTextChange({ text });
          }}
        />
      </View>
    </View>
  );
}
