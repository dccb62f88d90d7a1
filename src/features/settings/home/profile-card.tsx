import { Trans } from "@lingui/react/macro";
import { type Href, Link } from "expo-router";
import { Pressable, View } from "react-native";
import { SettingsRow } from "#/src/design-system/settings-rows";
import { getCappedTextStyle, Text } from "#/src/design-system/text";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { getInitials } from "./initials";

const NAME = { fontSize: 16, lineHeight: 20, maxFontSize: 32 };
const NUMBER = { fontSize: 13, lineHeight: 18, maxFontSize: 24 };

/** Large letters take more room around them. */
function getPadding(fontSize: number): number {
  const growth = Math.max(0, fontSize - NAME.fontSize);
  return 12 + growth + (growth > 0 ? 8 : 0);
}

interface ProfileCardProps {
  name: string;
  phoneNumber?: string;
  href: Href;
}

export function ProfileCard({ name, phoneNumber: number, href }: ProfileCardProps) {
  // The number stays on one line, with smaller letters in narrow windows; only a long foreign one breaks, at a space.
  const phoneNumber = number?.replaceAll("-", "\u2011").replace(") ", ")\u00a0");
  const maxFontSize = Math.min(NUMBER.maxFontSize, useWindowSize().width / 15);
  const fontScale = useFontScale();
  const paddingVertical = getPadding(Math.min(NAME.fontSize * fontScale, NAME.maxFontSize));
  return (
    <Link href={href} asChild>
      <Pressable
        role="link"
        testID="settings-profile"
        className="flex-row items-center gap-3 overflow-hidden rounded-3xl bg-transparent-fills-thick px-4 active:bg-neutral-weak"
        style={{ paddingVertical }}
      >
        <View
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          className="size-12 items-center justify-center rounded-full bg-secondary-weakest-enabled"
        >
          <Text variant="body1High" maxFontSize={18} className="text-secondary-strongest">
            {getInitials(name)}
          </Text>
        </View>
        <View className="min-w-0 flex-1 gap-0.5">
          <Text
            variant="body2High"
            allowFontScaling={false}
            className="text-neutral-strongest"
            style={getCappedTextStyle({ ...NAME, fontScale })}
          >
            {name}
          </Text>
          {phoneNumber ? (
            <Text
              variant="footnoteNormal"
              allowFontScaling={false}
              className="text-neutral-strong"
              style={getCappedTextStyle({ ...NUMBER, maxFontSize, fontScale })}
            >
              <Trans>Reachable at: {phoneNumber}</Trans>
            </Text>
          ) : null}
        </View>
        <SettingsRow.Chevron />
      </Pressable>
    </Link>
  );
}
