import { Modal } from "react-native";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { useCallStore } from "../engine/store";
import { CallPreflightBlockerType } from "../engine/types";
import { useHasBannerRoom } from "./banner-room";
import { IncomingCallScreen } from "./incoming-call-screen";

const stayOpen = () => {};

/**
 * Shows a ringing call in a window above all others, which the back key doesn't close. If the screen of a running call
 * has room for the caller, it shows them in a banner instead.
 */
export function IncomingCallHost() {
  const call = useRingerStore(({ ringing }) => ringing[0]);
  const hasBannerRoom = useHasBannerRoom();
  // The user has pressed "Answer" and is being asked to allow the microphone.
  const isBlocked = useCallStore(
    ({ callPreflightBlockerState: question }) =>
      question?.type === CallPreflightBlockerType.MicrophonePermission,
  );
  const { colorScheme } = useTheme();
  if (!call || hasBannerRoom || isBlocked) return null;
  return (
    <Modal
      key={call.callId}
      transparent
      // Fades in as questions do: a browser gives the focus to the window that is ready last, which must be this one.
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={stayOpen}
    >
      <MavuThemeProvider preference={colorScheme}>
        <IncomingCallScreen call={call} />
      </MavuThemeProvider>
    </Modal>
  );
}
