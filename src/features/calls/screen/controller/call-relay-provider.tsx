import { type ReactNode, useEffect, useRef, useState } from "react";
import { useSettings } from "#/src/api/queries/settings";
import { useGetUser } from "#/src/api/queries/user";
import { isPressInDoubt, READ_MS } from "#/src/design-system/stray-presses";
import { MavuPermissions } from "#/src/platform/permissions";
import { getNativeCallIdForActiveCall } from "../../engine/call-ids";
import { selectIsCallingForHelp } from "../../engine/emergency-call";
import { useCallStore } from "../../engine/store";
import { CALL_MORE_OPTIONS_ROUTER } from "../../more-options/router";
import { CallMoreOptionsSheetRoot } from "../../more-options/sheet-root";
import { useCallDisplaySettingsStore } from "../../preferences";
import { NativeRelayCallOverlayAction } from "../contract";
import { CallLanguageContext } from "./call-language-context";
import { CallRelayContext, type RelayCallViewProps } from "./call-relay-context";
import { type CallWithoutWords, useHeldCalls } from "./call-without-words";
import { useCallFooterAccessories } from "./footer-accessories";
import { buildNativeRelayCallDataProps } from "./relay-call-data-props";
import { getHeldCallId } from "./relay-call-overlay-items";
import { useCallActions } from "./use-call-actions";
import { useCallAudio } from "./use-call-audio";
import { useCallCaptions } from "./use-call-captions";
import { useCallHold } from "./use-call-hold";
import { useCallLanguage } from "./use-call-language";
import { useCallMessageActions } from "./use-call-message-actions";
import { useCallMute } from "./use-call-mute";
import { useConnectedKeyboardOpenRequest } from "./use-connected-keyboard-open-request";
import { useKeyboardTyping } from "./use-keyboard-typing";

function useDataProps(entry: CallWithoutWords, activeCallId: string | null) {
  const audioDevices = useCallStore((state) => state.audioDevices);
  const selectedAudioDevice = useCallStore((state) => state.selectedAudioDevice);
  const heldCalls = useHeldCalls();
  const localUserId = useGetUser((user) => user.id).data;
  const sendMessageOnReturn = useSettings((settings) => settings.send_msg_on_return).data;
  const transcriptFontSize = useCallDisplaySettingsStore((settings) => settings.fontSize);
  return buildNativeRelayCallDataProps({
    activeCallId,
    audioDevices,
    entry,
    heldCalls,
    localUserId,
    nativeCallId: activeCallId && getNativeCallIdForActiveCall(activeCallId),
    selectedAudioDevice,
    sendMessageOnReturn,
    transcriptFontSize,
  });
}

/** After a swap the keyboard stays open. After a call's end it closes: the next call must not get the typed text. */
function useKeepsTyping(activeCallId: string | null, heldCalls: object): boolean {
  const [shown, setShown] = useState({ callId: activeCallId, keepsTyping: true });
  if (shown.callId === activeCallId) return shown.keepsTyping;
  const next = { callId: activeCallId, keepsTyping: shown.callId !== null && shown.callId in heldCalls };
  setShown(next);
  return next.keepsTyping;
}

/** When the other side hangs up, a held call comes back by itself. "End call" leaves it alone for the first second. */
function useIsUnread(callName: string, isUsersChoice: boolean): () => boolean {
  const backAt = useRef(Number.NEGATIVE_INFINITY);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another call is to be read
  useEffect(() => {
    if (!isUsersChoice) backAt.current = performance.now();
  }, [callName]);
  return () => performance.now() - backAt.current < READ_MS;
}

/** Everything around the screen of a live call: what it shows, what its controls do, and its sheet of more options. */
export function CallRelayProvider({
  activeEntry,
  children,
}: {
  activeEntry: CallWithoutWords;
  children: ReactNode;
}) {
  const activeCallId = useCallStore((state) => state.activeCallId);
  const dataProps = useDataProps(activeEntry, activeCallId);

  const keepsTyping = useKeepsTyping(activeCallId, useHeldCalls());
  const isUnread = useIsUnread(dataProps.callName, keepsTyping);

  const { hangupCall, sendDtmf, sendHiddenWaitMessage, sendMessage } = useCallActions();
  const { selectAudioDeviceById, toggleAudioRoute } = useCallAudio();
  const { endHeldCall, swapCalls } = useCallHold();
  const { toggleCC } = useCallCaptions();
  const { toggleMute } = useCallMute();
  const { onTextChange, syncText } = useKeyboardTyping();
  const language = useCallLanguage();
  const { handleFooterAccessoryPress } = useCallFooterAccessories(activeEntry, language);
  const { handleSendChatMessage, handleUseIntroMessage, handleWaitMessageDue, ...quickMessages } =
    useCallMessageActions({
      activeCallId,
      activeEntry,
      callerTitle: dataProps.title,
      sendHiddenWaitMessage,
      sendMessage,
    });

  // The options belong to one call: they close when another takes its place, and stay closed when it comes back.
  const [callWithSheet, setCallWithSheet] = useState<string>();
  const isSheetOpen = callWithSheet === dataProps.callName;
  const setSheetOpen = (isOpen: boolean) => setCallWithSheet(isOpen ? dataProps.callName : undefined);
  if (callWithSheet !== undefined && !isSheetOpen) setCallWithSheet(undefined);
  const [keyboardRestoreRequestId, setKeyboardRestoreRequestId] = useState(0);
  const keyboardOpenRequestId = useConnectedKeyboardOpenRequest({
    activeCallId,
    callState: activeEntry.state,
    communicationPreference: useSettings((settings) => settings.communication_preference).data,
    keyboardOpenBlocked: isSheetOpen,
  });

  const overlayActions: Partial<Record<NativeRelayCallOverlayAction, (heldCallId?: string) => unknown>> = {
    [NativeRelayCallOverlayAction.OpenMicrophoneSettings]: () => MavuPermissions.openSettings(),
    [NativeRelayCallOverlayAction.EndHeldCall]: endHeldCall,
    [NativeRelayCallOverlayAction.SwapHeldCall]: swapCalls,
  };

  const props: RelayCallViewProps = {
    ...dataProps,
    keepsTyping,
    ...quickMessages,
    keyboardOpenRequestId,
    keyboardRestoreRequestId,
    suppressKeyboardAvoidance: isSheetOpen,
    onComposerTextChange: ({ text }) => onTextChange(text),
    onSendChatMessage({ text }) {
      // The next letter is the first of a new message.
      syncText("");
      handleSendChatMessage(text);
    },
    onSendDtmfDigit: ({ digit }) => void sendDtmf(digit),
    onEndCallPress() {
      if (isUnread()) return;
      // A second press on "Call" must not hang up. A user who sees that the number is wrong may, after a second.
      const mayBeWrong =
        activeEntry.participants.size < 2 && !selectIsCallingForHelp(useCallStore.getState());
      if (!isPressInDoubt(mayBeWrong ? READ_MS : undefined)) void hangupCall();
    },
    onMuteToggle: () => void toggleMute(),
    onCaptionsToggle: () => void toggleCC(),
    onAudioRoutePress: () => void toggleAudioRoute(),
    onSelectAudioDevice: ({ deviceId }) => void selectAudioDeviceById(deviceId),
    onCallOptionsPress: () => setSheetOpen(true),
    onUseIntroMessage: () => handleUseIntroMessage(),
    onWaitMessageDue: ({ text }) => handleWaitMessageDue(text),
    onFooterAccessoryPress: handleFooterAccessoryPress,
    onOverlayActionPress: ({ action, itemId }) => void overlayActions[action]?.(getHeldCallId(itemId)),
  };

  return (
    <CallLanguageContext value={language}>
      <CallMoreOptionsSheetRoot
        router={CALL_MORE_OPTIONS_ROUTER}
        isOpen={isSheetOpen}
        onOpenChange={setSheetOpen}
        onDismissStart={() => setKeyboardRestoreRequestId((id) => id + 1)}
      >
        <CallRelayContext value={props}>{children}</CallRelayContext>
      </CallMoreOptionsSheetRoot>
    </CallLanguageContext>
  );
}
