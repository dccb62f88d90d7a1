import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text, type TypographyVariant } from "#/src/design-system/text";

export const useChangeConsentSheetTopPadding = (): number => 24;

interface CloseProps {
  onClosePress: () => void;
  closeAccessibilityHint?: string;
  closeTestID?: string;
}

interface ComplianceSheetHeaderProps extends CloseProps {
  title: string;
  /** "title3High" gives a large title of as many lines as it needs. */
  titleVariant?: TypographyVariant;
  titleNumberOfLines?: number;
  /** False hides the button, but only beside a large title. */
  showCloseButton?: boolean;
}

function SheetCloseButton({
  onClosePress,
  closeAccessibilityHint,
  closeTestID = "change-service-type-close",
}: CloseProps) {
  const { t } = useLingui();
  return (
    <IconButton
      variant="grey"
      size="md"
      accessibilityLabel={t`Close`}
      accessibilityHint={closeAccessibilityHint ?? t`Dismisses the compliance sheet`}
      onPress={onClosePress}
      testID={closeTestID}
    >
      <Icon name="x" allowFontScaling={false} />
    </IconButton>
  );
}

export function ComplianceSheetHeader({
  title,
  titleVariant = "body2High",
  titleNumberOfLines = titleVariant === "title3High" ? undefined : 1,
  showCloseButton = true,
  ...closeProps
}: ComplianceSheetHeaderProps) {
  const titleBlock = (className: string) => (
    <View accessible={title !== ""} role={title === "" ? undefined : "heading"} className={className}>
      <Text
        variant={titleVariant}
        numberOfLines={titleNumberOfLines}
        className="text-center text-neutral-strongest"
      >
        {title}
      </Text>
    </View>
  );

  if (titleVariant === "title3High") {
    return (
      <View className="min-h-11 justify-center">
        {titleBlock(cn(showCloseButton && "px-14"))}
        {showCloseButton ? (
          <View className="absolute top-0 right-0">
            <SheetCloseButton {...closeProps} />
          </View>
        ) : null}
      </View>
    );
  }
  return (
    <View className="flex-row items-center">
      <View className="size-11" />
      {titleBlock("flex-1")}
      <SheetCloseButton {...closeProps} />
    </View>
  );
}
