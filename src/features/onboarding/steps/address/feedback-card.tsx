import { type AccessibilityProps, View } from "react-native";
import { InlineLink } from "#/src/design-system/inline-link";
import { Text, useCappedTextStyle } from "#/src/design-system/text";
import { ONBOARDING_FONT_CAPS } from "../../kit";

export interface FeedbackLink {
  label: string;
  onPress: () => void;
  accessibilityHint: string;
  testID: string;
}

interface AddressLookupFeedbackCardProps {
  title?: string;
  message: string;
  /** Another way on, said after the message: "…, or contact us." */
  action?: FeedbackLink;
  /** Ends the message's own sentence, in place of `action`. */
  inlineAction?: FeedbackLink;
  testID?: string;
}

const ALERT: AccessibilityProps = {
  accessible: true,
  accessibilityRole: "alert",
  accessibilityLiveRegion: "assertive",
};

/** What the card reads, cut so that the link ends its last sentence. */
export function composeFeedback({
  title,
  message,
  action,
  inlineAction,
}: Pick<AddressLookupFeedbackCardProps, "title" | "message" | "action" | "inlineAction">) {
  if (!action || inlineAction) return { title, body: message, joiner: " ", link: inlineAction };
  const end = title ? 0 : message.indexOf(". ") + 1;
  const body = message.slice(end).trimStart().replace(/\.$/, "");
  return { title: title || message.slice(0, end), body, joiner: ", or ", link: action };
}

function useTextProps(fontSize: number, lineHeight: number, maxFontSize: number, maxLineHeight: number) {
  const style = useCappedTextStyle({ fontSize, lineHeight, maxFontSize, maxLineHeight });
  return { allowFontScaling: false, maxFontSize, style };
}

export function AddressLookupFeedbackCard({ testID, ...feedback }: AddressLookupFeedbackCardProps) {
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
