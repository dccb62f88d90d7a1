import { useEffect } from "react";
import { Modal } from "react-native";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { selectIsCallingForHelp } from "../engine/emergency-call";
import { useCallStore } from "../engine/store";
import { useHasBannerRoom } from "./banner-room";
import { IncomingCallScreen } from "./incoming-call-screen";

const stayOpen = () => {};

/** Nobody else comes between the user and help. */
function useDeclinesDuringEmergency(): boolean {
  const isCallingForHelp = useCallStore(selectIsCallingForHelp);
  const ringing = useRingerStore((state) => state.ringing);
  useEffect(() => {
    if (isCallingForHelp) for (const call of ringing) call.decline();
  }, [isCallingForHelp, ringing]);
  return isCallingForHelp;
}

/**
 * A ringing call has a window of its own, above all others; it closes with the call and not by the back key. Only
 * the screen of a running call has a place for it.
 */
export function IncomingCallHost() {
  const call = useRingerStore(({ ringing }) => ringing[0]);
  const hasBannerRoom = useHasBannerRoom();
  const isDeclined = useDeclinesDuringEmergency();
  // Whoever wanted to answer is being told what that needs.
  const isBlocked = useCallStore((state) => state.callPreflightBlockerState !== null);
  const { colorScheme } = useTheme();
  if (!call || hasBannerRoom || isDeclined || isBlocked) return null;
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
