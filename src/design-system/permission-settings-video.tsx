import { useVideoPlayer, type VideoSource, VideoView } from "expo-video";
import type { ComponentProps } from "react";
import { View } from "react-native";
import { useTheme } from "./theme";

interface PermissionSettingsVideoProps {
  light: VideoSource;
  dark: VideoSource;
  aspectRatio: number;
  contentFit?: "contain" | "cover";
  /** Of the frame's height; what is more than 100 is cut off. */
  videoHeightPercent?: number;
  videoVerticalAlign?: "top" | "bottom";
  accessibilityLabel?: string;
  accessibilityHint?: string;
  containerTestID?: string;
  videoTestID?: string;
}

/** A silent clip, again and again, of how a permission is allowed in the phone's settings. */
export function PermissionSettingsVideo({
  light,
  dark,
  aspectRatio,
  contentFit = "contain",
  videoHeightPercent = 100,
  videoVerticalAlign,
  accessibilityLabel,
  accessibilityHint,
  containerTestID,
  videoTestID,
}: PermissionSettingsVideoProps) {
  const { colorScheme } = useTheme();
  const player = useVideoPlayer(colorScheme === "dark" ? dark : light, (created) => {
    created.loop = true;
    created.muted = true;
    created.volume = 0;
    created.audioMixingMode = "mixWithOthers";
    created.play();
  });
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      testID={containerTestID}
      className="w-full overflow-hidden rounded-2xl bg-neutral-weak"
      style={{ aspectRatio }}
    >
      <VideoView
        // The types of its browser version know only the browser's player.
        player={player as ComponentProps<typeof VideoView>["player"]}
        contentFit={contentFit}
        nativeControls={false}
        surfaceType="textureView"
        testID={videoTestID}
        style={[
          { width: "100%", height: `${videoHeightPercent}%` },
          videoVerticalAlign && { position: "absolute", [videoVerticalAlign]: 0 },
        ]}
      />
    </View>
  );
}
