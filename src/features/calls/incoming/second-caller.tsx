import { View } from "react-native";
import { getStatusBarHeight, useInsets } from "#/src/platform/window";
import { useSecondCaller } from "./banner-room";
import { IncomingCallBanner } from "./incoming-call-banner";

const STATUS_BAR_HEIGHT = 24;

export const useStatusBarHeight = (): number => useInsets().top || getStatusBarHeight() || STATUS_BAR_HEIGHT;

/** At the top of the window that the user of a running call has before them. */
export function SecondCaller() {
  const caller = useSecondCaller();
  const paddingTop = useStatusBarHeight();
  return (
    caller && (
      <View style={{ paddingTop }}>
        <IncomingCallBanner key={caller.callId} call={caller} />
      </View>
    )
  );
}
