import { useLingui } from "@lingui/react/macro";
import { Fragment, type ReactNode } from "react";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import type { SuggestedContact } from "../suggestions/selection";
import { ContactRow, SuggestedContactSkeletonRow } from "./contact-row";

export interface SuggestedContactsProps {
  suggestedContacts: readonly SuggestedContact[];
  onCallContact: (phoneNumber: string, contactId: string) => void;
  onSeeAllContacts: () => void;
}

interface CallFriendCardProps extends SuggestedContactsProps {
  isLoading?: boolean;
  variant?: "default" | "empty";
}

const SKELETON_NAME_WIDTHS = ["72%", "56%", "66%"] as const;
const TITLE_SIZE = 20;

export function CallFriendCard({
  suggestedContacts,
  isLoading = false,
  onCallContact,
  onSeeAllContacts,
  variant = "default",
}: CallFriendCardProps) {
  const { t } = useLingui();
  const isWaiting = isLoading && suggestedContacts.length === 0;
  if (suggestedContacts.length === 0 && !isWaiting) return null;

  const rows: [key: string, row: ReactNode][] = isWaiting
    ? SKELETON_NAME_WIDTHS.map((width) => [
        width,
        <SuggestedContactSkeletonRow key={width} nameWidth={width} />,
      ])
    : suggestedContacts.map((contact) => [
        contact.id,
        <ContactRow
          key={contact.id}
          contact={contact}
          onCall={() => onCallContact(contact.phoneNumber, contact.id)}
        />,
      ]);

  return (
    <View
      className={cn(
        "w-full gap-4 rounded-[26px] border border-neutral-weaker p-4",
        variant === "empty" ? "bg-beige-weaker" : "bg-beige-weaker/60",
      )}
    >
      <Text
        variant="ppmoriSubheadingHigh"
        accessibilityRole="header"
        maxFontSize={TITLE_SIZE}
        className="text-neutral-strongest"
      >
        {t`Call a contact`}
      </Text>
      <View className="gap-3 pb-2">
        {rows.map(([key, row], index) => (
          <Fragment key={key}>
            {index > 0 ? <View className="h-px bg-border-neutral-weaker" /> : null}
            {row}
          </Fragment>
        ))}
      </View>
      <Pressable
        role="button"
        accessibilityHint={t`Opens your contacts`}
        hitSlop={{ top: 12, bottom: 12, left: 16, right: 16 }}
        onPress={onSeeAllContacts}
        className="flex-row items-center gap-1 self-start active:opacity-60"
      >
        <Text variant="body2High" maxFontSize={TITLE_SIZE} className="text-neutral-strongest">
          {t`See all`}
        </Text>
        <MavuIcon name="chevron-right" size={20} className="text-icon-neutral-strongest" />
      </Pressable>
    </View>
  );
}
