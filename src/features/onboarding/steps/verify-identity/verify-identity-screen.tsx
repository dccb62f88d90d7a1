import { useLingui } from "@lingui/react/macro";
import { ScrollView, View } from "react-native";
import { Icon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import {
  COMPACT_LAYOUT_SPACING_FACTOR_FLOOR,
  getOnboardingTrustBannerFontCap,
  getOnboardingTrustBannerLineHeight,
  OnboardingScreen,
  useCompactLayout,
} from "../../kit";
import { useSend } from "../../machine/flow";
import { InfoRow } from "./info-row";

const MAX_BADGE_MARGIN = 24;
/** Limits the size of the texts, so that several rows are visible even with the largest letters. */
const ROW = { className: "min-h-[78px]", captionMaxFontSizeMultiplier: 1.3 };

/** The distance between the badge and the button. It grows on small screens, where they are closer to each other. */
const getBadgeMargin = (spacingFactor: number): number =>
  Math.round(
    (MAX_BADGE_MARGIN * (1 - Math.min(spacingFactor, 1))) / (1 - COMPACT_LAYOUT_SPACING_FACTOR_FLOOR),
  );

function RegistrationBadge() {
  const { t } = useLingui();
  const { spacingFactor } = useCompactLayout();
  return (
    <View
      className="pt-1"
      style={{ marginBottom: getBadgeMargin(spacingFactor) }}
      testID="onboarding.verify-identity.trust-badge-wrapper"
    >
      <View
        className="flex-row items-center gap-4 rounded-[20px] bg-success-weaker-enabled px-4 py-2"
        testID="onboarding.verify-identity.trust-badge"
      >
        <Icon name="form-seal" allowFontScaling={false} className="size-6 text-icon-success-stronger" />
        <Text
          variant="subheadingNormal"
          maxFontSize={getOnboardingTrustBannerFontCap(spacingFactor)}
          className="flex-1 text-success-strongest"
          style={{ lineHeight: getOnboardingTrustBannerLineHeight(spacingFactor) }}
        >
          {t`200,000+ users have registered securely with Mavu`}
        </Text>
      </View>
    </View>
  );
}

export function VerifyIdentityScreen() {
  const { t } = useLingui();
  const sendNext = useSend("NEXT");
  return (
    <OnboardingScreen.Intro
      filled
      title={t`Let's verify your identity`}
      subtitle={t`Before we create your account, the FCC requires us to verify your identity.`}
      testID="onboarding.verify-identity"
    >
      <View className="min-h-0 flex-1" testID="onboarding.verify-identity.rows-stack">
        <ScrollView
          showsVerticalScrollIndicator={false}
          className="flex-1"
          contentContainerClassName="gap-1 pb-3"
          testID="onboarding.verify-identity.rows-scroll"
        >
          <InfoRow
            {...ROW}
            icon="circle-questionmark"
            title={t`Why we ask`}
            caption={t`The FCC requires identity verification for all captioned call services.`}
            testID="onboarding.verify-identity.row.why"
          />
          <InfoRow
            {...ROW}
            icon="checklist"
            title={t`What we collect`}
            caption={t`Date of birth, address, last 4 of your SSN.`}
            testID="onboarding.verify-identity.row.what"
          />
          <InfoRow
            {...ROW}
            icon="shield-keyhole"
            title={t`How we protect it`}
            caption={t`Encrypted end-to-end. Never sold or shared with third parties.`}
            testID="onboarding.verify-identity.row.how"
          />
          <InfoRow
            {...ROW}
            icon="fcc-seal"
            iconClassName="size-5"
            title={t`FCC Certified`}
            caption={t`Quendo is certified by the FCC to provide relay services.`}
            testID="onboarding.verify-identity.row.fcc"
          />
        </ScrollView>
        <RegistrationBadge />
      </View>
      <OnboardingScreen.PrimaryCta onPress={() => sendNext()} testID="onboarding.verify-identity.continue">
        {t`Continue`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.Intro>
  );
}
