import { View } from "react-native";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { setBannerHeight, useSecondCaller } from "./banner-room";
import { IncomingCallBanner } from "./incoming-call-banner";

/** The banner of a second caller, for the top of each window that can be in front during a call. */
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
