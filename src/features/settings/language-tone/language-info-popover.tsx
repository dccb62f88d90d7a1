import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { FloatingPopover } from "#/src/design-system/popover";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";

function LanguageInfoPopoverContent({ onDismiss }: { onDismiss: () => void }) {
  const { t } = useLingui();
  return (
    <View className="max-w-[296px] gap-2 rounded-3xl bg-transparent-fills-full p-4 shadow-dark">
      <View className="flex-row items-center gap-2">
        <Text variant="body2High" maxFontSize={24} role="heading" className="flex-1 text-neutral-strongest">
          <Trans>Changing your language?</Trans>
        </Text>
        <Pressable
          role="button"
          accessibilityLabel={t`Close language information`}
          accessibilityHint={t`Dismisses the language information popover`}
          hitSlop={10}
          onPress={onDismiss}
          className="size-7 items-center justify-center rounded-full active:opacity-60"
        >
          <MavuIcon name="x" size={20} className="text-icon-neutral-strong" />
        </Pressable>
      </View>
      <Text maxFontSize={24} className="max-w-[264px] text-neutral-strong">
        <Trans>
          This will be the language in which your calls are transcribed. If you use the keyboard this will be
          the language your artificial voice speaks.
        </Trans>
      </Text>
    </View>
  );
}

export function LanguageInfoPopover() {
  const { t } = useLingui();
  return (
    <FloatingPopover
      maxContentWidth={296}
      content={({ dismiss }) => <LanguageInfoPopoverContent onDismiss={dismiss} />}
    >
      {({ open }) => (
        <Pressable
          role="button"
          accessibilityLabel={t`Language information`}
          accessibilityHint={t`Shows how changing the language affects calls and keyboard speech`}
          hitSlop={10}
          onPress={open}
          className="size-6 items-center justify-center rounded-full active:opacity-60"
        >
          <MavuIcon name="toast-info" size={16} className="text-icon-neutral-weak" />
        </Pressable>
      )}
    </FloatingPopover>
  );
}
