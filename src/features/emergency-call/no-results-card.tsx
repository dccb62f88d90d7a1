/*
 * Tells the user that the address search found nothing and offers the address on file as a link
 * inside the sentence. Pressing the link runs the provider's action for returning to that address.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { useE911EmergencyLocation } from "./provider";

const MAX_FONT_SIZE = 18;

/** After a search without results, offers the registered address, so that the user can still call. */
export function E911NoResultsCard() {
  const { t } = useLingui();
  const { actions } = useE911EmergencyLocation();
  // The link is nested in the outer text so that it wraps with the sentence. The spaces at the
  // inner ends of the two surrounding strings keep its words apart from theirs.
  return (
    <View
      testID="call.preflight.emergency-location.edit.no-results"
      accessibilityLiveRegion="polite"
      className="gap-1 rounded-xl bg-neutral-weak px-4 py-3"
    >
      <Text variant="body2High" maxFontSize={20} className="text-neutral-strongest">
        <Trans>No results</Trans>
      </Text>
      <Text variant="body2Normal" maxFontSize={MAX_FONT_SIZE} className="text-neutral-strong">
        {t`We can’t find your address. Please try a different address or `}
        <Text
          role="link"
          variant="body2Normal"
          maxFontSize={MAX_FONT_SIZE}
          onPress={actions.useAddressOnFile}
          testID="call.preflight.emergency-location.edit.use-address-on-file"
          className="text-brand-strong underline"
        >
          <Trans>use your address on file</Trans>
        </Text>
        {t` to place a call.`}
      </Text>
    </View>
  );
}
