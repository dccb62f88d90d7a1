import { useEffect } from "react";
import { createPortal } from "react-dom";
import { Pressable, View } from "react-native";
import Animated, { FadeOutUp, SlideInUp } from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { MavuThemeProvider } from "#/src/design-system/theme";
import { useInsets } from "../window";
import type { ReceivedNotification } from "./contract";
import { trayActions, useTrayStore } from "./tray";

const SHOWN_MS = 6000;
/** On a phone, notifications lie above all windows of an app. */
const ABOVE_THE_APP = 10_000;

/** The banner that a phone would draw over the app. */
export function NotificationBannerHost() {
  const banner = useTrayStore((tray) => tray.banner);
  const { top } = useInsets();
  useEffect(() => {
    if (!banner) return;
    const timer = setTimeout(trayActions.hideBanner, SHOWN_MS);
    return () => clearTimeout(timer);
  }, [banner]);

  return createPortal(
    <View
      role="status"
      pointerEvents="box-none"
      style={{ position: "fixed" as "absolute", top: top + 8, left: 8, right: 8, zIndex: ABOVE_THE_APP }}
    >
      <MavuThemeProvider>
        {banner && <Banner key={banner.request.identifier} notification={banner} />}
      </MavuThemeProvider>
    </View>,
    document.body,
  );
}

function Banner({ notification }: { notification: ReceivedNotification }) {
  const { identifier, content } = notification.request;
  return (
    <Animated.View entering={SlideInUp.duration(250)} exiting={FadeOutUp.duration(150)}>
      <Pressable
        role="button"
        aria-label={[content.title, content.body].filter(Boolean).join(", ")}
        onPress={() => trayActions.tap(identifier)}
        testID="notification-banner"
        className="mx-auto w-full max-w-[480px] flex-row items-center gap-3 rounded-[28px] bg-background-neutral-stronger px-4 py-3 shadow-lg active:opacity-80 dark:bg-background-neutral-weak"
      >
        <View className="size-10 items-center justify-center rounded-full bg-background-brand-strong-enabled">
          <MavuIcon name="mavu-logo" className="size-5 text-icon-onbrand-stronger" />
        </View>
        <View className="flex-1">
          {content.title ? (
            <Text variant="body2High" numberOfLines={1} className="text-neutral-strongest">
              {content.title}
            </Text>
          ) : null}
          {content.body ? (
            <Text variant="caption1Normal" numberOfLines={2} className="text-neutral-strong">
              {content.body}
            </Text>
          ) : null}
        </View>
        <Text variant="caption1Normal" className="text-neutral-strong">
          now
        </Text>
      </Pressable>
    </Animated.View>
  );
}
