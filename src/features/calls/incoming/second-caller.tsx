import { View } from "react-native";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { setBannerHeight, useSecondCaller } from "./banner-room";
import { IncomingCallBanner } from "./incoming-call-banner";

/** At the top of the window that the user of a running call has before them. */
export function SecondCaller() {
  const caller = useSecondCaller();
  const paddingTop = useStatusBarHeight();
  return (
    caller && (
      <View style={{ paddingTop }} onLayout={({ nativeEvent }) => setBannerHeight(nativeEvent.layout.height)}>
        <IncomingCallBanner key={caller.callId} call={caller} />
      </View>
    )
  );
}
