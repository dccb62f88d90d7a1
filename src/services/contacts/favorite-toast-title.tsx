import { Trans } from "@lingui/react/macro";
import { Text, type TextProps, useCappedTextStyle } from "#/src/design-system/text";

const SIZES = { fontSize: 15, lineHeight: 20, maxFontSize: 22 };

/** Tells in a toast what became of a favourite. */
export function FavoriteToastTitle({ action, name }: { action: "added" | "removed"; name: string }) {
  const look: TextProps = {
    allowFontScaling: false,
    className: "text-invert-strong",
    style: useCappedTextStyle(SIZES),
  };
  const emphasis: TextProps = { ...look, variant: "body2High" };
  return (
    <Text {...look} numberOfLines={2} adjustsFontSizeToFit minimumFontScale={0.5}>
      {action === "added" ? (
        <Trans>
          Great! we added <Text {...emphasis}>{name}</Text> to your favorites
        </Trans>
      ) : (
        <Trans>
          We removed <Text {...emphasis}>{name}</Text> from your favorites
        </Trans>
      )}
    </Text>
  );
}
