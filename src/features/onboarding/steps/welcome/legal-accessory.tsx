import { Trans, useLingui } from "@lingui/react/macro";
import { InlineLink } from "#/src/design-system/inline-link";
import { Text } from "#/src/design-system/text";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { COMPACT_LAYOUT_COMPRESSED_THRESHOLD, ONBOARDING_FONT_CAPS, useCompactLayout } from "../../kit";

const textProps = {
  variant: "caption2Normal",
  maxFontSize: ONBOARDING_FONT_CAPS.welcomeLegalFooter,
  className: "text-white",
} as const;

const linkProps = { ...textProps, suppressHighlighting: true, className: "text-white underline" };

export function WelcomeLegalAccessory() {
  const { t } = useLingui();
  const isCompressed = useCompactLayout().spacingFactor < COMPACT_LAYOUT_COMPRESSED_THRESHOLD;
  const termsSeparator = isCompressed ? " " : "\n";
  return (
    <Text {...textProps} className="mt-6 text-center text-white" testID="onboarding.welcome.legal">
      <Trans>
        By continuing, you agree to our{" "}
        <InlineLink
          {...linkProps}
          onPress={() => openWebView(EXTERNAL_URLS.termsOfService, { title: t`Terms of Service` })}
        >
          Terms of Service
        </InlineLink>
        {termsSeparator}and{" "}
        <InlineLink
          {...linkProps}
          onPress={() => openWebView(EXTERNAL_URLS.privacyPolicy, { title: t`Privacy Policy` })}
        >
          Privacy Policy
        </InlineLink>
        .
      </Trans>
    </Text>
  );
}
