/*
 * Shows a clip of the contacts prompt inside a drawn phone, and works out how high that phone may
 * be. The height follows the layout's spacing factor, so that a tight screen keeps room for its
 * texts and buttons. `DeviceFrameVideo` treats the result as an upper limit and may draw the phone
 * smaller.
 */
import { useLingui } from "@lingui/react/macro";
import clip from "#/assets/videos/contact_sync_android.webm";
import { useTheme } from "#/src/design-system/theme";
import { COMPACT_LAYOUT_SPACING_FACTOR_FLOOR, useCompactLayout } from "../../kit";
import type { FramePlatform } from "./device-frame";
import { DeviceFrameVideo } from "./device-frame-video";

const CONTACTS_PERMISSION_ANDROID_VIDEO_MAX_HEIGHT = 394;
const CONTACTS_PERMISSION_ANDROID_VIDEO_COMPACT_MAX_HEIGHT = 270;
const CONTACTS_PERMISSION_VIDEO_MAX_HEIGHT = 430;
const CONTACTS_PERMISSION_VIDEO_COMPACT_MAX_HEIGHT = 394;

const HEIGHTS = {
  android: {
    full: CONTACTS_PERMISSION_ANDROID_VIDEO_MAX_HEIGHT,
    compact: CONTACTS_PERMISSION_ANDROID_VIDEO_COMPACT_MAX_HEIGHT,
  },
  ios: {
    full: CONTACTS_PERMISSION_VIDEO_MAX_HEIGHT,
    compact: CONTACTS_PERMISSION_VIDEO_COMPACT_MAX_HEIGHT,
  },
};

/**
 * Goes in a straight line from the compact to the full height as the factor rises from the floor
 * to 1. Halfway between them, Android gets 270 + 124 * 0.5 = 332 and iOS 394 + 36 * 0.5 = 412.
 */
export function getContactsPermissionVideoMaxHeight(
  spacingFactor: number,
  platform: FramePlatform = "android",
): number {
  const { full, compact } = HEIGHTS[platform];
  const floor = COMPACT_LAYOUT_SPACING_FACTOR_FLOOR;
  // The factor is clamped first, so the share stays between 0 and 1 and the height within its two
  // limits. The floor has to be below 1, or this would divide by zero.
  const room = (Math.min(1, Math.max(floor, spacingFactor)) - floor) / (1 - floor);
  return Math.round(compact + (full - compact) * room);
}

export function ContactsPermissionVideo() {
  const { t } = useLingui();
  const { spacingFactor } = useCompactLayout();
  return (
    <DeviceFrameVideo
      source={clip}
      maxHeight={getContactsPermissionVideoMaxHeight(spacingFactor)}
      backgroundColor={useTheme().tokens.colors.background.beige.strong}
      contentFit="cover"
      contentPlacement="top"
      accessibilityLabel={t`Contacts permission prompt preview`}
      accessibilityHint={t`Shows how to allow contacts access in the system prompt`}
      testID="onboarding.permissions.video-container"
      videoTestID="onboarding.permissions.video"
    />
  );
}
