import { useLingui } from "@lingui/react/macro";
import { Stack } from "expo-router";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { LiveRegion } from "#/src/design-system/live-region";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { MavuBlockedContactsListView } from "./list-view";
import type { BlockedContactRow } from "./rows";
import { useBlockedContactsController } from "./use-blocked-contacts-controller";

interface EditToggleProps {
  isEditing: boolean;
  onPress: () => void;
}

function EditToggle({ isEditing, onPress }: EditToggleProps) {
  const { t } = useLingui();
  return (
    <Pressable
      role="button"
      testID="blocked-contacts-edit-toggle"
      hitSlop={6}
      onPress={onPress}
      className={cn(
        "min-h-9 justify-center rounded-full px-3 active:opacity-60",
        isEditing && "bg-brand-stronger-enabled",
      )}
    >
      <Text
        variant="body2High"
        maxFontSize={16}
        className={isEditing ? "text-onbrand-stronger" : "text-brand-strong"}
      >
        {isEditing ? t`Done` : t`Edit`}
      </Text>
    </Pressable>
  );
}

interface BlockedContactsListProps {
  data: readonly BlockedContactRow[];
  isEditing: boolean;
  footerText: string;
  addNewLabel: string;
  onUnblock: (phoneNumber: string) => void;
  onAddNew: () => void;
  onContactPress: (phoneNumber: string) => void;
}

function BlockedContactsList({
  data,
  isEditing,
  footerText,
  addNewLabel,
  onUnblock,
  onAddNew,
  onContactPress,
}: BlockedContactsListProps) {
  const { t } = useLingui();
  return (
    <MavuBlockedContactsListView
      style={{ flex: 1 }}
      rows={data.map(({ phoneNumber, formattedNumber, displayName }) => ({
        phoneNumber,
        formattedNumber,
        displayName,
      }))}
      isEditing={isEditing}
      strings={{
        addNew: addNewLabel,
        footer: footerText,
        deleteAction: t`Delete`,
        unblock: t`Unblock`,
        removesFromBlockedList: t`Removes this number from your blocked list`,
      }}
      onUnblock={({ phoneNumber }) => onUnblock(phoneNumber)}
      onContactPress={({ phoneNumber }) => onContactPress(phoneNumber)}
      onAddNew={() => onAddNew()}
    />
  );
}

/** An empty list would say that nobody is blocked. */
function UnavailableList({ isRetrying, onRetry }: { isRetrying: boolean; onRetry: () => void }) {
  const { t } = useLingui();
  return (
    <LiveRegion className="flex-1 items-center justify-center gap-6 bg-neutral-strongest px-10">
      <View className="gap-2">
        <Text variant="title3High" className="text-center text-neutral-strongest">
          {t`Couldn't load your blocked contacts`}
        </Text>
        <Text variant="body2Normal" className="text-center text-neutral-stronger">
          {t`Please check your connection and try again.`}
        </Text>
      </View>
      <Button variant="neutral" loading={isRetrying} onPress={onRetry}>
        <Text variant="body2High">{t`Try again`}</Text>
      </Button>
    </LiveRegion>
  );
}

export function BlockedContactsScreen() {
  const { t } = useLingui();
  const { isEditing, contacts, toggleEditing, ...ctrl } = useBlockedContactsController();
  useBackEnds(isEditing, toggleEditing);
  if (ctrl.hasFailed) return <UnavailableList isRetrying={ctrl.isRetrying} onRetry={ctrl.retry} />;
  const headerRight = () => <EditToggle isEditing={isEditing} onPress={toggleEditing} />;
  return (
    <View className="flex-1 bg-neutral-strongest">
      <Stack.Screen options={{ headerRight: contacts.length > 0 ? headerRight : undefined }} />
      <BlockedContactsList
        data={contacts}
        isEditing={isEditing}
        footerText={t`You will not receive calls from blocked contacts`}
        addNewLabel={t`Add New`}
        onUnblock={ctrl.unblock}
        onAddNew={ctrl.openPicker}
        onContactPress={ctrl.openContactDetails}
      />
    </View>
  );
}
