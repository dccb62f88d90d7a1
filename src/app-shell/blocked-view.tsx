import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { useLingui } from "@lingui/react/macro";
import { ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useInsets } from "#/src/platform/window";
import type { BlockReason } from "#/src/services/device/access-guard";

type ActiveBlockReason = Exclude<BlockReason, "none">;

const CONTENT: Record<
  ActiveBlockReason,
  { icon: MavuIconName; title: MessageDescriptor; body: MessageDescriptor }
> = {
  suspended: {
    icon: "block",
    title: msg`Suspicious activity detected`,
    body: msg`Your account has been suspended. Contact support if this is a mistake.`,
  },
  country: {
    icon: "location",
    title: msg`Mavu is not available here yet`,
    body: msg`Mavu is not available in your current region yet.`,
  },
  "no-sim": {
    icon: "device",
    title: msg`SIM card required`,
    body: msg`Mavu requires an active SIM card to place and receive calls.`,
  },
  emulator: {
    icon: "lock",
    title: msg`Use a physical device`,
    body: msg`Install Mavu on a physical phone to continue.`,
  },
};

interface BlockedViewProps {
  reason: ActiveBlockReason;
  suspensionReason?: string | null;
  retrying?: boolean;
  signingOut?: boolean;
  onRetry: () => void;
  onLogOut: () => void;
}

/** Stands in place of the whole app while it may not be used. */
export function BlockedView({
  reason,
  suspensionReason,
  retrying = false,
  signingOut = false,
  onRetry,
  onLogOut,
}: BlockedViewProps) {
  const { t } = useLingui();
  const insets = useInsets();
  const { icon, title, body } = CONTENT[reason];
  const explanation = reason === "suspended" ? suspensionReason?.trim() : "";

  return (
    <ScrollView
      className="flex-1 bg-background-neutral-strongest"
      contentContainerClassName="grow items-center justify-center px-6"
      contentContainerStyle={{ paddingTop: insets.top + 32, paddingBottom: insets.bottom + 32 }}
    >
      <View className="w-full max-w-[420px] items-center gap-8">
        <View className="size-24 items-center justify-center rounded-full bg-background-neutral-stronger dark:bg-background-neutral-weak">
          <Icon name={icon} className="size-11" />
        </View>
        <View className="w-full gap-3">
          <Text
            variant="ppmoriTitle1High"
            accessibilityRole="header"
            className="text-center text-neutral-strongest"
          >
            {t(title)}
          </Text>
          <Text selectable className="text-center text-neutral-strong">
            {t(body)}
          </Text>
        </View>
        {explanation ? (
          <View className="w-full gap-1 rounded-2xl bg-text-neutral-strongest p-4 dark:bg-background-neutral-weak">
            <Text variant="caption1High" className="text-neutral-weakest dark:text-neutral-strong">
              {t`Reason`}
            </Text>
            <Text selectable className="text-white">
              {explanation}
            </Text>
          </View>
        ) : null}
        <View className="w-full gap-3">
          <Button
            size="lg"
            loading={retrying}
            onPress={onRetry}
            accessibilityLabel={t`Try again`}
            accessibilityHint={t`Checks whether access is available now`}
          >
            <Text>{t`Try Again`}</Text>
          </Button>
          <Button
            size="lg"
            variant="naked"
            loading={signingOut}
            onPress={onLogOut}
            accessibilityLabel={t`Log out`}
            accessibilityHint={t`Signs out of your account`}
          >
            <Text>{t`Log Out`}</Text>
          </Button>
        </View>
      </View>
    </ScrollView>
  );
}
