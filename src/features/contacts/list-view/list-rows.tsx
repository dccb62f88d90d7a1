import type { ReactNode } from "react";
import { View } from "react-native";
import { Avatar } from "#/src/design-system/avatar";
import { cn } from "#/src/design-system/cn";
import { NameText } from "#/src/design-system/name-text";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { type TypographyVariant, typographyDefinitions } from "#/src/design-system/tokens/typography";
import { useFontScale } from "#/src/platform/window";
import type { ListedContact } from "#/src/services/contacts/address-list";
import type { ProviderListItem } from "./contract";

const ROW_HEIGHT = 64;
const ROW_PADDING = 24;

/** The largest letters in a row, since a name has only one line. */
const MAX_FONT_SIZE = 24;

/** The height of every row: a name and `subtitleLines` lines below it, at the phone's font scale. */
export function useRowHeight(subtitleLines = 1): number {
  const fontScale = useFontScale();
  const lineHeight = (variant: TypographyVariant) => {
    const { fontSize, lineHeight: height } = typographyDefinitions[variant];
    return height * Math.min(fontScale, MAX_FONT_SIZE / fontSize);
  };
  const lines = lineHeight("body2High") + subtitleLines * lineHeight("footnoteNormal");
  return Math.max(ROW_HEIGHT, Math.ceil(lines + ROW_PADDING));
}

/** False with large letters: rows then have no room beside their texts, and each text needs its own line. */
export const useHasRoomyRows = (): boolean => useFontScale() <= 1.3;

interface ListRowProps {
  title: string;
  subtitle?: string;
  subtitleLines?: number;
  avatar: ReactNode;
  /** Before the avatar. */
  leading?: ReactNode;
  /** Beside the pressable part. */
  trailing?: ReactNode;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  onPress?: () => void;
  testID?: string;
}

export const ListRow = ({
  title,
  subtitle,
  subtitleLines = 1,
  avatar,
  leading,
  trailing,
  accessibilityLabel,
  accessibilityHint,
  onPress,
  testID,
}: ListRowProps) => (
  // A row without `trailing` leaves room for the alphabet at the list's edge.
  <View className={cn("h-full flex-row items-center", trailing ? "pr-3" : "pr-7")}>
    {leading}
    <Pressable
      role={onPress ? "button" : undefined}
      disabled={!onPress}
      testID={testID}
      accessibilityLabel={accessibilityLabel ?? [title, subtitle].filter(Boolean).join(", ")}
      accessibilityHint={accessibilityHint}
      onPress={onPress}
      className={cn(
        "h-full min-w-0 flex-1 flex-row items-center gap-3 active:bg-beige-weak",
        leading ? "pl-1" : "pl-5",
      )}
    >
      {avatar}
      <View className="min-w-0 flex-1 gap-0.5">
        <NameText variant="body2High" maxFontSize={MAX_FONT_SIZE} className="text-neutral-strongest">
          {title}
        </NameText>
        {subtitle ? (
          <NameText
            variant="footnoteNormal"
            maxFontSize={MAX_FONT_SIZE}
            numberOfLines={subtitleLines}
            className="text-neutral-strong"
          >
            {subtitle}
          </NameText>
        ) : null}
      </View>
    </Pressable>
    {trailing}
  </View>
);

export function ContactRow({
  contact,
  noName,
  onPress,
}: {
  contact: ListedContact;
  noName: string;
  onPress: (event: { id: string; name: string }) => void;
}) {
  const { id, displayName, organizationName, imageUri, thumbnailUri = imageUri } = contact;
  const name = displayName || noName;
  return (
    <ListRow
      testID={`contact-${id}`}
      title={name}
      subtitle={organizationName === name ? undefined : organizationName}
      avatar={<Avatar src={thumbnailUri} name={displayName} />}
      onPress={() => onPress({ id, name })}
    />
  );
}

const STATUS_LOOKS: Record<NonNullable<ProviderListItem["openStatus"]>, string> = {
  "24/7": "text-success-strongest",
  Open: "text-success-strongest",
  Closed: "text-neutral-strong",
};

/** With large letters a business's number has a line of its own. */
export const useProviderLines = (): number => (useHasRoomyRows() ? 1 : 2);

export function ProviderRow({
  provider,
  onPress,
}: {
  provider: ProviderListItem;
  onPress: (event: { id: string; name: string }) => void;
}) {
  const { id, name, category, formattedPhoneNumber, logoUrl, logoBackgroundColor, openStatus } = provider;
  const isRoomy = useHasRoomyRows();
  // The number comes first, as the end of the line may be cut off, and a number without its end is wrong.
  const kind = isRoomy ? category : [openStatus, category].filter(Boolean).join(" · ");
  const facts = [formattedPhoneNumber, kind].filter(Boolean);
  return (
    <ListRow
      testID={`provider-${id}`}
      title={name}
      subtitle={isRoomy ? facts.join(" · ") : facts.join("\n")}
      subtitleLines={useProviderLines()}
      accessibilityLabel={[name, category, formattedPhoneNumber, openStatus].filter(Boolean).join(", ")}
      avatar={
        <Avatar
          src={logoUrl}
          name={name}
          style={logoBackgroundColor ? { backgroundColor: logoBackgroundColor } : undefined}
        />
      }
      trailing={
        openStatus && isRoomy ? (
          <Text variant="footnoteHigh" aria-hidden className={cn("pr-2", STATUS_LOOKS[openStatus])}>
            {openStatus}
          </Text>
        ) : null
      }
      onPress={() => onPress({ id, name })}
    />
  );
}
