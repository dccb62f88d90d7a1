import { useVideoPlayer, type VideoSource, VideoView } from "expo-video";
import { type ComponentProps, useEffect } from "react";
import type { StyleProp, ViewStyle } from "react-native";

interface SilentVideoProps {
  source: VideoSource;
  repeat?: boolean;
  contentFit?: "contain" | "cover";
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A clip that plays by itself, without sound and without interrupting another app's. */
export function SilentVideo({
  source,
  repeat = true,
  contentFit = "contain",
  style,
  testID,
}: SilentVideoProps) {
  const player = useVideoPlayer(source, (created) => {
    created.loop = repeat;
    created.muted = true;
    created.volume = 0;
    created.audioMixingMode = "mixWithOthers";
  });
  // In a browser only a video that is on the page plays.
  useEffect(() => player.play(), [player]);
  return (
    <VideoView
      // The types of its browser version know only the browser's player.
      player={player as ComponentProps<typeof VideoView>["player"]}
      contentFit={contentFit}
      nativeControls={false}
      surfaceType="textureView"
      testID={testID}
      style={style}
    />
  );
}
