import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";
import { useInsets } from "#/src/platform/window";

interface ContactsSnackbarProps {
  onDismiss: () => void;
  onSeeContacts: () => void;
}

/** Offers to show callers' names, while the app may not read the contacts and shows only numbers. */
export function ContactsSnackbar({ onDismiss, onSeeContacts }: ContactsSnackbarProps) {
  const { t } = useLingui();
  const { bottom } = useInsets();
  return (
    <ScreenFooter className="absolute inset-x-4 bottom-0" style={{ paddingBottom: bottom }}>
      <View className="flex-row items-center gap-4 rounded-2xl bg-brand-strong-selected p-2 shadow-md">
        <View className="flex-1 flex-row items-center gap-2">
          <MavuIcon name="contacts" size={32} className="text-onbrand-strongest" />
          <Text className="flex-1 text-onbrand-strongest">{t`Show caller IDs`}</Text>
        </View>
        <Pressable
          role="button"
          onPress={onSeeContacts}
          className="min-h-11 justify-center px-1 active:opacity-60"
        >
          <Text variant="body2High" className="text-onbrand-strongest">{t`Allow`}</Text>
        </Pressable>
        <Pressable
          role="button"
          accessibilityLabel={t`Dismiss`}
          accessibilityHint={t`Double tap to dismiss notification`}
          hitSlop={12}
          onPress={onDismiss}
          className="active:opacity-60"
        >
          <MavuIcon name="x" size={20} className="text-onbrand-strongest" />
        </Pressable>
      </View>
    </ScreenFooter>
  );
}
