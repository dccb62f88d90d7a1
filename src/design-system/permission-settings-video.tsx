import type { VideoSource } from "expo-video";
import { View } from "react-native";
import { SilentVideo } from "./silent-video";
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
      <SilentVideo
        source={colorScheme === "dark" ? dark : light}
        contentFit={contentFit}
        testID={videoTestID}
        style={[
          { width: "100%", height: `${videoHeightPercent}%` },
          videoVerticalAlign && { position: "absolute", [videoVerticalAlign]: 0 },
        ]}
      />
    </View>
  );
}
