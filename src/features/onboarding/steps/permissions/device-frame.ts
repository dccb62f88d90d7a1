import type { ImageSourcePropType } from "react-native";
import androidFrame from "#/assets/images/frames/android.png";
import iosFrame from "#/assets/images/frames/ios.png";

export type FramePlatform = "android" | "ios";

interface DeviceFrame {
  image: ImageSourcePropType;
  /** The picture's height, and the distances from its edges to the phone's screen in the same units. */
  height: number;
  insets: { top: number; right: number; bottom: number; left: number };
  /** The width divided by the height. */
  widthFactor: number;
  /** The radius of the screen's corners if the frame is 600 px high. */
  cornerRadius: number;
}

const FRAMES: Record<FramePlatform, DeviceFrame> = {
  android: {
    image: androidFrame,
    height: 2841,
    insets: { top: 42, right: 51, bottom: 42, left: 42 },
    widthFactor: 0.4699049630411827,
    cornerRadius: 16,
  },
  ios: {
    image: iosFrame,
    height: 430,
    insets: { top: 5.2672, right: 6.9804, bottom: 5.9273, left: 7.1228 },
    widthFactor: 0.48205744186046506,
    cornerRadius: 32,
  },
};

interface FitOptions {
  platform: FramePlatform;
  /** The available room. A width of 0 means that it isn't known yet. */
  room: { width: number; height: number };
  maxHeight: number;
  horizontalMarginModifier?: number;
}

/** The size of the largest frame that fits into the room, and the place of the phone's screen in it. */
export function fitDeviceFrame({ platform, room, maxHeight, horizontalMarginModifier = 0 }: FitOptions) {
  const { image, height: drawnHeight, insets, widthFactor, cornerRadius } = FRAMES[platform];
  const height = Math.min(room.height, room.width > 0 ? room.width / widthFactor : maxHeight, maxHeight);
  const scale = height / drawnHeight;
  return {
    image,
    frame: { width: height * widthFactor, height },
    screen: {
      top: scale * insets.top,
      right: scale * (insets.right + horizontalMarginModifier),
      bottom: scale * insets.bottom,
      left: scale * (insets.left + horizontalMarginModifier),
      borderRadius: (cornerRadius / 600) * height,
    },
  };
}
