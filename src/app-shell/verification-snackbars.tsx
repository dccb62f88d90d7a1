import { useLingui } from "@lingui/react/macro";
import { router } from "expo-router";
import type { ReactNode } from "react";
import Animated, { FadeIn, FadeOut } from "react-native-reanimated";
import { Snackbar } from "#/src/design-system/snackbar";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";
import { useVerificationSnackbarVisibility } from "#/src/services/verification-snackbars";

const NAME_VERIFICATION_SNACKBAR_GAP = 16;
const EMAIL_VERIFICATION_SNACKBAR_GAP = 16;

/** Asks for a valid name or e-mail above the tab bar until the user has given one. */
export function VerificationSnackbars() {
  const { showNameVerificationSnackbar, showEmailVerificationSnackbar } = useVerificationSnackbarVisibility();
  if (showNameVerificationSnackbar) return <NameVerificationSnackbar />;
  if (showEmailVerificationSnackbar) return <EmailVerificationSnackbar />;
  return null;
}

function NameVerificationSnackbar() {
  const { t } = useLingui();
  return (
    <VerificationSnackbarLayout entering={FADE_IN} exiting={FADE_OUT} gap={NAME_VERIFICATION_SNACKBAR_GAP}>
      <Snackbar testID="settings-name-verification-snackbar" className="py-3">
        <Snackbar.Label testID="settings-name-verification-snackbar-label" numberOfLines={4}>
          {t`To use Mavu, you must have a valid name on file.`}
        </Snackbar.Label>
        <Snackbar.Action
          testID="settings-name-verification-snackbar-action"
          accessibilityLabel={t`Edit name`}
          accessibilityHint={t`Opens the name update sheet`}
          onPress={() => router.navigate("/profile-name")}
        >
          {t`Edit Name`}
        </Snackbar.Action>
      </Snackbar>
    </VerificationSnackbarLayout>
  );
}

function EmailVerificationSnackbar() {
  const { t } = useLingui();
  return (
    <VerificationSnackbarLayout entering={FADE_IN} exiting={FADE_OUT} gap={EMAIL_VERIFICATION_SNACKBAR_GAP}>
      <Snackbar testID="settings-email-verification-snackbar" className="py-3">
        <Snackbar.Label numberOfLines={4}>{t`We couldn't verify your email.`}</Snackbar.Label>
        <Snackbar.Action
          testID="settings-email-verification-snackbar-action"
          accessibilityLabel={t`Edit email`}
          accessibilityHint={t`Opens the email update sheet`}
          onPress={() => router.navigate("/profile-email")}
        >
          {t`Edit`}
        </Snackbar.Action>
      </Snackbar>
    </VerificationSnackbarLayout>
  );
}

const FADE_IN = FadeIn.duration(150);
const FADE_OUT = FadeOut.duration(150);

interface VerificationSnackbarLayoutProps {
  children: ReactNode;
  entering: typeof FADE_IN;
  exiting: typeof FADE_OUT;
  gap: number;
}

function VerificationSnackbarLayout({ children, entering, exiting, gap }: VerificationSnackbarLayoutProps) {
  const aboveTabs = getNativeTabsBottomInset({
    fallbackBottomInset: getInitialInsets()?.bottom,
    includeAndroidTabBar: true,
    liveBottomInset: useInsets().bottom,
  });
  return (
    <Animated.View
      pointerEvents="box-none"
      entering={entering}
      exiting={exiting}
      style={{ position: "absolute", left: 16, right: 16, bottom: aboveTabs + gap, zIndex: 20 }}
    >
      <ScreenFooter gapBelow={gap}>{children}</ScreenFooter>
    </Animated.View>
  );
}
