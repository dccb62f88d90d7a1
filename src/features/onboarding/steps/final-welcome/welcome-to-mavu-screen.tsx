import { useLingui } from "@lingui/react/macro";
import { useEffect, useRef } from "react";
import { View } from "react-native";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { LottieView } from "#/src/design-system/lottie-view";
import { successCheckAnimation } from "#/src/design-system/success-check-animation";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { getLogger } from "#/src/foundation/logger";
import { useFontScale, useInsets, useWindowSize } from "#/src/platform/window";
import { authRoutingActions, useAuthRoutingStore } from "#/src/services/auth/routing";
import { OnboardingFieldError, OnboardingScreen, playOnboardingSuccess } from "../../kit";
import { useSend } from "../../machine/flow";
import { CHECK_SIZE, ERROR_GAP, getWelcomeCheckTopInset, TITLE_GAP, TITLE_LINE_HEIGHT } from "./check-inset";
import { useOnboardingController } from "./use-onboarding-controller";

const logger = getLogger("onboarding-completion");

/** Opens the app once the user's registration is marked as completed. */
function useFinish() {
  const { completeOnboarding, loading, error } = useOnboardingController({ logger });
  const next = useSend("NEXT");
  const isFinishing = useRef(false);

  const finish = async () => {
    logger.info("final onboarding CTA pressed", { hasError: Boolean(error), loading });
    if (loading || isFinishing.current) {
      logger.debug("final onboarding CTA press ignored while completion is already in progress");
      return;
    }
    isFinishing.current = true;
    if (!(await completeOnboarding())) {
      isFinishing.current = false;
      logger.warn("final onboarding completion failed; staying on welcome screen");
      return;
    }
    logger.info("final onboarding completion succeeded; sending NEXT and marking auth routing onboarded");
    next();
    authRoutingActions.markAuthed(true);
    const { onboarded, status } = useAuthRoutingStore.getState();
    logger.info("final onboarding CTA marked auth routing onboarded", { onboarded, status });
  };
  return { finish, loading, error };
}

export function WelcomeToMavuScreen() {
  const { t } = useLingui();
  const { finish, loading, error } = useFinish();
  const { height } = useWindowSize();
  const fontScale = useFontScale();
  const { bottom } = useInsets();
  const { background, icon } = useTheme().tokens.colors;
  const title = useAccessibilityAutoFocus();
  useEffect(() => playOnboardingSuccess(), []);

  return (
    <View testID="onboarding.welcome-to-mavu" className="flex-1 bg-beige-strong px-6">
      <View
        testID="onboarding.welcome-to-mavu.hero"
        className="items-center"
        style={{
          paddingTop: getWelcomeCheckTopInset({
            viewportHeight: height,
            fontScale,
            safeAreaBottom: bottom,
            hasError: Boolean(error),
          }),
        }}
      >
        <LottieView
          source={successCheckAnimation}
          colorFilters={[
            { keypath: "Shape Layer 2", color: background.secondary.strongest.enabled },
            { keypath: "check", color: icon.secondary.strong },
          ]}
          style={{ width: CHECK_SIZE, height: CHECK_SIZE }}
          testID="onboarding.welcome-to-mavu.success-lottie"
        />
        <View
          ref={title}
          accessible
          role="heading"
          className="web:outline-none"
          style={{ marginTop: TITLE_GAP }}
        >
          <Text
            variant="ppmoriTitle1High"
            className="text-center text-neutral-strongest"
            style={{ lineHeight: TITLE_LINE_HEIGHT }}
          >
            {t`Welcome to Mavu!`}
          </Text>
        </View>
        {error ? (
          <View style={{ marginTop: ERROR_GAP }}>
            <OnboardingFieldError
              error={error}
              layout="centeredFixedColumn"
              testID="onboarding.welcome-to-mavu.error"
            />
          </View>
        ) : null}
      </View>
      <OnboardingScreen.PrimaryCta
        loading={loading}
        onPress={finish}
        testID="onboarding.welcome-to-mavu.continue"
      >
        {t`Let's go →`}
      </OnboardingScreen.PrimaryCta>
    </View>
  );
}
