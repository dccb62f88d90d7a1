import { Modal } from "react-native";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { IncomingCallScreen } from "./incoming-call-screen";

const stayOpen = () => {};

/** A ringing call has a window of its own, above all others; it closes with the call and not by the back key. */
export function IncomingCallHost() {
  const call = useRingerStore(({ ringing }) => ringing[0]);
  const { colorScheme } = useTheme();
  if (!call) return null;
  return (
    <Modal
      key={call.callId}
      transparent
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
