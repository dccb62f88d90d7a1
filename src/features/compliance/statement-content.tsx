import { useLingui } from "@lingui/react";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { resolveFontMultiplier, SCALING, Text, type TextProps } from "#/src/design-system/text";
import type { TypographyVariant } from "#/src/design-system/tokens/typography";
import { useFontScale } from "#/src/platform/window";
import type { ConsentStatement } from "./consent-statements";

const MARKER_MIN_WIDTH = 24;

type StatementTextProps = Pick<TextProps, "allowFontScaling" | "maxFontSize" | "style">;

interface ConsentStatementContentProps {
  statement: ConsentStatement;
  headingVariant?: TypographyVariant;
  itemVariant?: TypographyVariant;
  headingTextProps?: StatementTextProps;
  /** For the numbers or bullets and the sentences. */
  itemTextProps?: StatementTextProps;
  headingMaxFontSize?: number;
  itemMaxFontSize?: number;
  className?: string;
  headingClassName?: string;
  itemClassName?: string;
  testID?: string;
}

/** The width of the column of numbers, which grows with the font size of the sentences. */
function useMarkerWidth(variant: TypographyVariant, maxFontSize: number | undefined): number {
  const scaling = SCALING[variant] ?? SCALING.body2Normal;
  const cap = resolveFontMultiplier(undefined, maxFontSize, scaling) ?? Number.POSITIVE_INFINITY;
  const scale = Math.min(Math.max(useFontScale(), 1), cap);
  return Math.max(MARKER_MIN_WIDTH, scaling.baseFontSize * scale);
}

export function ConsentStatementContent({
  statement: { heading, items, listStyle },
  headingVariant = "ppmoriSubheadingHigh",
  itemVariant = "body2Normal",
  headingMaxFontSize,
  itemMaxFontSize,
  headingTextProps = { maxFontSize: headingMaxFontSize },
  itemTextProps = { maxFontSize: itemMaxFontSize },
  className,
  headingClassName,
  itemClassName,
  testID,
}: ConsentStatementContentProps) {
  const { _ } = useLingui();
  const numberWidth = useMarkerWidth(itemVariant, itemTextProps.maxFontSize);
  const itemClass = cn("text-neutral-strong", itemClassName);
  const isNumbered = listStyle === "numbered";

  return (
    <View testID={testID} className={cn("gap-3 p-5", className)}>
      {heading ? (
        <Text
          variant={headingVariant}
          {...headingTextProps}
          className={cn("text-neutral-strongest", headingClassName)}
        >
          {_(heading)}
        </Text>
      ) : null}
      {items.map(({ key, copy }, index) => (
        <View key={key} className="flex-row items-start gap-1">
          <View style={{ width: isNumbered ? numberWidth : MARKER_MIN_WIDTH }} className="shrink-0">
            <Text
              variant={itemVariant}
              {...itemTextProps}
              accessible={false}
              aria-hidden
              numberOfLines={isNumbered ? 1 : undefined}
              className={cn("shrink-0", itemClass)}
              testID={testID && `${testID}.marker.${key}`}
            >
              {isNumbered ? `${index + 1}.` : "•"}
            </Text>
          </View>
          <Text variant={itemVariant} {...itemTextProps} className={cn("flex-1", itemClass)}>
            {_(copy)}
          </Text>
        </View>
      ))}
    </View>
  );
}
