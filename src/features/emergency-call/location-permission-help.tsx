/*
 * Shows a clip, in a light and a dark version, of how to allow location access in the device
 * settings. Its width is limited by the window's height, so that the title and the button fit as
 * well.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import darkClip from "#/assets/videos/location_permission_android_dark.webm";
import lightClip from "#/assets/videos/location_permission_android_light.webm";
import { PermissionSettingsVideo } from "#/src/design-system/permission-settings-video";
import { useWindowSize } from "#/src/platform/window";

/**
 * Width divided by height, used for both the clip and the limit on its width.
 */
const ASPECT_RATIO = 0.72;
/** The height of the title and the button, which a low screen must show together with the clip. */
const ROOM_AROUND_CLIP = 260;

export function E911LocationPermissionHelp() {
  const { t } = useLingui();
  const { height } = useWindowSize();
  // Limiting the width limits the height too, as the ratio is fixed. A window 800 high leaves 540
  // for the clip, so it gets at most 540 * 0.72 = 388.8 in width.
  return (
    <View
      testID="call.preflight.emergency-location.location-permission-help"
      className="w-full self-center"
      style={{ maxWidth: (height - ROOM_AROUND_CLIP) * ASPECT_RATIO }}
    >
      <PermissionSettingsVideo
        light={lightClip}
        dark={darkClip}
        aspectRatio={ASPECT_RATIO}
        contentFit="cover"
        videoHeightPercent={128}
        videoVerticalAlign="bottom"
        accessibilityLabel={t`Location permission settings preview`}
        accessibilityHint={t`Shows how to allow location access in device settings`}
        containerTestID="call.preflight.emergency-location.location-permission-help.video-container"
        videoTestID="call.preflight.emergency-location.location-permission-help.video"
      />
    </View>
  );
}
