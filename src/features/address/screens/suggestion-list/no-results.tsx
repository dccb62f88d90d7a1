/*
 * Tells the user that the search found no address and offers a way to support. The polite live
 * region lets Android's screen reader announce the note without cutting off current speech. The
 * link is a text nested in the sentence, so it wraps with the words around it.
 */
import { Trans } from "@lingui/react/macro";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { ADDRESS_SUGGESTION_FONT_CAPS } from "./look";

interface AddressNoResultsProps {
  onContactSupport: () => void;
  /**
   * Names the whole note; the link inside adds ".contact-support" to it.
   */
  testID: string;
}

export function AddressNoResults({ onContactSupport, testID }: AddressNoResultsProps) {
  return (
    <View testID={testID} accessibilityLiveRegion="polite" className="gap-1 px-4 py-3">
      <Text
        variant="headlineNormal"
        maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.title}
        className="text-neutral-strongest"
      >
        <Trans>No results</Trans>
      </Text>
      <Text
        variant="footnoteNormal"
        maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.body}
        className="text-neutral-strong"
      >
        <Trans>
          We can’t find your address. Please try a different address or{" "}
          <Text
            role="link"
            variant="footnoteNormal"
            maxFontSize={ADDRESS_SUGGESTION_FONT_CAPS.body}
            onPress={onContactSupport}
            testID={`${testID}.contact-support`}
            className="text-brand-strong underline"
          >
            contact us
          </Text>{" "}
          for support.
        </Trans>
      </Text>
    </View>
  );
}
