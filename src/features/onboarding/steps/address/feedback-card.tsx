/*
 * Draws the lookup's feedback as an optional title and a sentence that may end in a link.
 * composeFeedback decides the wording and which link is used, and the card only adds sizes,
 * colours and the alert role.
 */
import { type AccessibilityProps, View } from "react-native";
import { InlineLink } from "#/src/design-system/inline-link";
import { Text, useCappedTextStyle } from "#/src/design-system/text";
import { ONBOARDING_FONT_CAPS } from "../../kit";
import { composeFeedback, type Feedback } from "./compose-feedback";

/**
 * Goes on one of two views: the inner one if there is a link, otherwise the whole card. Setting it
 * on both would nest one alert in another.
 */
const ALERT: AccessibilityProps = {
  accessible: true,
  accessibilityRole: "alert",
  accessibilityLiveRegion: "assertive",
};

/**
 * The platform's own font scaling is turned off, so the size shown comes from the capped style
 * alone. Title, body and link each pass a base size and line height with their upper limits.
 */
function useTextProps(fontSize: number, lineHeight: number, maxFontSize: number, maxLineHeight: number) {
  const style = useCappedTextStyle({ fontSize, lineHeight, maxFontSize, maxLineHeight });
  return { allowFontScaling: false, maxFontSize, style };
}

export function AddressLookupFeedbackCard({ testID, ...feedback }: Feedback & { testID?: string }) {
  // The joiner is printed only between a body and a link. With an empty message the text is just
  // the link, without a leading ", or ".
  const { title, body, joiner, link } = composeFeedback(feedback);
  const { addressLookupFeedbackTitle, addressLookupFeedbackMessage } = ONBOARDING_FONT_CAPS;
  const titleText = useTextProps(16, 22, addressLookupFeedbackTitle, 29);
  const bodyText = useTextProps(13, 18, addressLookupFeedbackMessage, 22);
  const linkText = useTextProps(15, 20, addressLookupFeedbackMessage, 22);
  return (
    <View
      testID={testID}
      {...(link ? undefined : ALERT)}
      className="rounded-2xl bg-transparent-fills-thick px-4 py-3"
    >
      <View testID={testID && `${testID}.message`} {...(link ? ALERT : undefined)} className="gap-1">
        {title ? (
          <Text variant="headlineNormal" {...titleText} className="text-neutral-strongest">
            {title}
          </Text>
        ) : null}
        {body || link ? (
          <Text variant="footnoteNormal" {...bodyText} className="text-neutral-strong">
            {body}
            {body && link ? joiner : null}
            {link ? (
              <InlineLink
                variant="ppmoriSubheadingNormal"
                {...linkText}
                role="button"
                accessibilityLabel={link.label}
                accessibilityHint={link.accessibilityHint}
                onPress={link.onPress}
                testID={link.testID}
                className="text-brand-strong"
              >
                {link.label}
              </InlineLink>
            ) : null}
          </Text>
        ) : null}
      </View>
    </View>
  );
}
