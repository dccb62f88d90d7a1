import { Trans } from "@lingui/react/macro";
import { Text } from "#/src/design-system/text";
import { useIsCramped } from "#/src/foundation/insets";

/** With less above the keyboard, what is signed needs the room of this line. */
const HEIGHT_WITH_LABEL = 360;

export function SignatureLabel({ maxFontSize }: { maxFontSize: number }) {
  if (useIsCramped(HEIGHT_WITH_LABEL)) return null;
  return (
    <Text variant="footnoteNormal" maxFontSize={maxFontSize} className="text-neutral-strong">
      <Trans>Sign using your full name</Trans>
    </Text>
  );
}
