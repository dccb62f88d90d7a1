import { Trans } from "@lingui/react/macro";
import { Text } from "#/src/design-system/text";
import { useIsCramped } from "#/src/foundation/insets";

/** With less height above the keyboard, this line is left out to show more of the statement. */
const HEIGHT_WITH_LABEL = 360;

export function SignatureLabel({ maxFontSize }: { maxFontSize: number }) {
  if (useIsCramped(HEIGHT_WITH_LABEL)) return null;
  return (
    <Text variant="footnoteNormal" maxFontSize={maxFontSize} className="text-neutral-strong">
      <Trans>Sign using your full name</Trans>
    </Text>
  );
}
