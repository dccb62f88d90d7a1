import { Modal } from "react-native";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { useCallStore } from "../engine/store";
import { CallPreflightBlockerType } from "../engine/types";
import { useHasBannerRoom } from "./banner-room";
import { IncomingCallScreen } from "./incoming-call-screen";

const stayOpen = () => {};

/**
 * A ringing call has a window of its own, above all others; it closes with the call and not by the back key. Only
 * the screen of a running call has a place for it.
 */
export function IncomingCallHost() {
  const call = useRingerStore(({ ringing }) => ringing[0]);
  const hasBannerRoom = useHasBannerRoom();
  // Whoever wanted to answer is being told what that needs.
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
      // In a browser the window that was shown last keeps the focus: a question still fading in would take it.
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
