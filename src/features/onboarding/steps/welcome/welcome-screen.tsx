import { useLingui } from "@lingui/react/macro";
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { cubicBezier } from "react-native-reanimated";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { MavuIcon, type MavuIconName, MavuWordmarkIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useReducedMotion, useWindowSize } from "#/src/platform/window";
import { asMachineSnapshot } from "../../flow/meta";
import { CtaPortal, playOnboardingImpact, useCompactLayout } from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import { WelcomeCtaArrowPrompt } from "./arrow-prompt";
import { hasWelcomeIntroPlayed, markWelcomeIntroPlayed } from "./intro-played";
import { WelcomeLegalAccessory } from "./legal-accessory";
import { SkyBackground } from "./sky-background";
import { getWelcomeTitleStyle, WELCOME_TITLE_SIZE } from "./title-style";

const WELCOME_EXIT_COVER_DURATION_MS = 140;
const WELCOME_LOGO_OFFSET_TOP = 71;
const WELCOME_HEADLINE_OFFSET_TOP = 57;
const WELCOME_CHIPS_OFFSET_TOP = 28;

const EASE_OUT_CUBIC = cubicBezier(1 / 3, 1, 2 / 3, 1);
const FOOTER_DELAY_MS = 800;

const fadeIn = (animationDelay: number) => ({
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: 600,
  animationDelay,
  animationFillMode: "backwards" as const,
  animationTimingFunction: "ease-out" as const,
});

/** Covers the sky with a short animation, and then opens the next step. */
function useBegin() {
  const begin = useSend("BEGIN");
  const durationMs = useReducedMotion() ? 0 : WELCOME_EXIT_COVER_DURATION_MS;
  const [isLeaving, setLeaving] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const leave = () => {
    if (timer.current !== undefined) return;
    playOnboardingImpact("heavy");
    setLeaving(true);
    timer.current = setTimeout(begin, durationMs);
  };
  return { leave, isLeaving, durationMs };
}

export function WelcomeScreen() {
  const { t } = useLingui();
  const isResuming = useSnapshot((snapshot) => asMachineSnapshot(snapshot).matches("resume-welcome"));
  const { leave, isLeaving, durationMs } = useBegin();
  const { width } = useWindowSize();
  const { spacingFactor } = useCompactLayout();
  const title = useAccessibilityAutoFocus();
  const [playsIntro] = useState(() => !hasWelcomeIntroPlayed());
  useEffect(markWelcomeIntroPlayed, []);
  const [isSkyAtRest, setSkyAtRest] = useState(false);
  const headline = t`Caption your conversations and never miss\na word`;
  const scaled = (offset: number) => Math.round(offset * spacingFactor);

  return (
    <View className="flex-1" testID="onboarding.welcome">
      <SkyBackground onVideoEnd={() => setSkyAtRest(true)}>
        <View
          testID="onboarding.welcome.content"
          style={{ paddingHorizontal: 25, paddingTop: scaled(WELCOME_LOGO_OFFSET_TOP) }}
        >
          <Animated.View
            accessible
            role="img"
            accessibilityLabel={t`Mavu`}
            accessibilityHint={t`Mavu logo`}
            testID="onboarding.welcome.wordmark"
            className="self-start"
            style={playsIntro && fadeIn(0)}
          >
            <MavuWordmarkIcon name="mavu-wordmark" size={32} allowFontScaling={false} />
          </Animated.View>
          <Animated.View style={playsIntro && fadeIn(400)}>
            <View
              ref={title}
              accessible
              role="heading"
              testID="onboarding.welcome.title"
              className="max-w-[370px] web:outline-none"
              style={{ marginTop: scaled(WELCOME_HEADLINE_OFFSET_TOP) }}
            >
              <Text
                variant="ppmoriWelcomeTitle"
                allowFontScaling={false}
                android_hyphenationFrequency="none"
                textBreakStrategy="simple"
                className="text-white"
                style={[WELCOME_TITLE_SIZE, getWelcomeTitleStyle(width, spacingFactor)]}
              >
                {spacingFactor < 1 ? headline.replaceAll("\n", " ") : headline}
              </Text>
            </View>
            <View
              className="flex-row items-center gap-2.5"
              style={{ marginTop: scaled(WELCOME_CHIPS_OFFSET_TOP) }}
            >
              <TrustChip icon="fcc-seal" label={t`Certified by FCC`} />
              <View className="h-5 w-px bg-white/40" />
              <TrustChip icon="lock" label={t`100% Private`} />
            </View>
          </Animated.View>
        </View>
      </SkyBackground>
      {isLeaving ? null : (
        <CtaPortal.WelcomeFooterSlot
          primary={{
            onPress: leave,
            ...(isResuming
              ? {
                  accessibilityLabel: t`Continue where you left off`,
                  accessibilityHint: t`Continues your setup from where you left off`,
                  testID: "onboarding.welcome.continue",
                  children: t`Continue where you left off`,
                }
              : {
                  accessibilityLabel: t`Get started`,
                  accessibilityHint: t`Begins onboarding`,
                  testID: "onboarding.welcome.get-started",
                  children: t`Get started`,
                }),
          }}
          beforePrimary={isSkyAtRest ? WelcomeCtaArrowPrompt : undefined}
          enterDelayMs={playsIntro ? FOOTER_DELAY_MS : 0}
        >
          <WelcomeLegalAccessory />
        </CtaPortal.WelcomeFooterSlot>
      )}
      <Animated.View
        className="pointer-events-none bg-beige-strong"
        style={[
          StyleSheet.absoluteFill,
          {
            opacity: isLeaving ? 1 : 0,
            transitionProperty: "opacity",
            transitionDuration: durationMs,
            transitionTimingFunction: EASE_OUT_CUBIC,
          },
        ]}
      />
    </View>
  );
}

const TrustChip = ({ icon, label }: { icon: MavuIconName; label: string }) => (
  <View className="shrink flex-row items-center gap-2">
    <MavuIcon name={icon} size={20} className="text-white" />
    <Text variant="ppmoriBody2Normal" maxFontSize={20} className="text-white">
      {label}
    </Text>
  </View>
);
