/*
 * Measures the room it is given and draws a phone in it with a clip playing on the phone's screen.
 * The first render has no measured width, so it relies on `maxHeight`; `onLayout` then stores the
 * real room, and `fitDeviceFrame` works out the sizes again. The picture of the phone is drawn
 * after the clip and so lies on top of it, which lets its edges cover those of the video.
 */
import type { VideoSource } from "expo-video";
import { useState } from "react";
import { Image, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { cn } from "#/src/design-system/cn";
import { SilentVideo } from "#/src/design-system/silent-video";
import { type FramePlatform, fitDeviceFrame } from "./device-frame";

interface DeviceFrameVideoProps {
  source: VideoSource;
  /**
   * An upper limit for the frame. A small room makes it lower.
   */
  maxHeight: number;
  platform?: FramePlatform;
  repeat?: boolean;
  contentFit?: "contain" | "cover";
  contentPlacement?: "center" | "top";
  /** Makes the frame's left and right edges wider, in the units of its picture. */
  horizontalMarginModifier?: number;
  /**
   * Used behind the phone and also behind the clip, so it shows wherever a "contain" clip leaves
   * part of the screen free.
   */
  backgroundColor?: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  videoTestID?: string;
}

/** Plays a clip on the screen of a drawn phone, which is as large as the available room. */
export function DeviceFrameVideo({
  source,
  maxHeight,
  platform = "android",
  repeat,
  contentFit = "contain",
  contentPlacement = "center",
  horizontalMarginModifier,
  backgroundColor,
  accessibilityLabel,
  accessibilityHint,
  style,
  testID,
  videoTestID,
}: DeviceFrameVideoProps) {
  const [room, setRoom] = useState({ width: 0, height: maxHeight });
  // The tightest limit decides. For Android with a room of 360 x 500 and a `maxHeight` of 394, the
  // width would allow 360 / 0.4699 = 766, so the frame is 394 high and about 185 wide.
  const { image, frame, screen } = fitDeviceFrame({ platform, room, maxHeight, horizontalMarginModifier });
  // Without a `testID` the parts get none either, instead of one that begins with "undefined".
  const partID = (name: string) => testID && `${testID}.${name}`;
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      testID={testID}
      onLayout={({ nativeEvent }) => {
        // Rounded down, so the frame can't become larger than the room, and changes of less than a
        // pixel mostly cause no new render.
        const width = Math.floor(nativeEvent.layout.width);
        const height = Math.floor(nativeEvent.layout.height);
        // A height of 0 is ignored and the last room kept, since the phone would vanish. The
        // comparison matters because `setRoom` gets a new object, which would render again after
        // every layout, even an unchanged one.
        if (height > 0 && (width !== room.width || height !== room.height)) setRoom({ width, height });
      }}
      className={cn("min-h-0 w-full flex-1 items-center", contentPlacement === "center" && "justify-center")}
      style={[{ backgroundColor }, style]}
    >
      <View style={frame} testID={partID("frame")}>
        <View
          className="absolute overflow-hidden"
          style={[screen, { backgroundColor }]}
          testID={partID("screen")}
        >
          <SilentVideo
            source={source}
            repeat={repeat}
            contentFit={contentFit}
            style={StyleSheet.absoluteFill}
            testID={videoTestID}
          />
        </View>
        <Image
          source={image}
          resizeMode="stretch"
          style={[StyleSheet.absoluteFill, frame]}
          testID={partID("bezel")}
        />
      </View>
    </View>
  );
}
