import { useLingui } from "@lingui/react/macro";
import { type ReactNode, type RefObject, useRef } from "react";
import { Modal, Pressable, ScrollView, StyleSheet, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { accessibility } from "#/src/platform/accessibility";
import { useWindowSize } from "#/src/platform/window";
import { ONBOARDING_FONT_CAPS, OnboardingPrimaryButton } from "../kit";

interface OnboardingTrustExitModalProps {
  visible: boolean;
  onContinue: () => void;
  onAcknowledgeExit: () => void;
  onSupport: () => void;
  testID?: string;
}

/** Explains why a step needs the user's data, before the user leaves it. */
export function OnboardingTrustExitModal({ visible, ...dialog }: OnboardingTrustExitModalProps) {
  const { colorScheme } = useTheme();
  const title = useRef<View>(null);
  const focusTitle = () =>
    requestAnimationFrame(() => {
      if (title.current) accessibility.setFocus(title.current);
    });
  return (
    <Modal
      visible={visible}
      transparent
      animationType="fade"
      statusBarTranslucent
      onRequestClose={dialog.onContinue}
      onShow={focusTitle}
    >
      <MavuThemeProvider preference={colorScheme}>
        <Dialog titleRef={title} {...dialog} />
      </MavuThemeProvider>
    </Modal>
  );
}

interface DialogProps extends Omit<OnboardingTrustExitModalProps, "visible"> {
  titleRef: RefObject<View | null>;
}

function Dialog({
  titleRef,
  onContinue,
  onAcknowledgeExit,
  onSupport,
  testID = "onboarding.trust-exit-modal",
}: DialogProps) {
  const { t } = useLingui();
  const { height } = useWindowSize();
  return (
    <View
      accessibilityViewIsModal
      className="flex-1 items-center justify-center px-5"
      testID={`${testID}.overlay`}
    >
      <Pressable
        accessible={false}
        aria-hidden
        tabIndex={-1}
        onPress={onContinue}
        style={[StyleSheet.absoluteFill, { backgroundColor: "rgba(0,0,0,0.5)" }]}
        testID={`${testID}.backdrop`}
      />
      <View
        className="w-full min-w-[286px] max-w-[320px] rounded-3xl border border-neutral-weakest bg-beige-weakest px-5 pt-2 pb-5"
        style={{ maxHeight: height * 0.85 }}
        testID={testID}
      >
        <IconButton
          variant="grey"
          aria-label={t`Close`}
          accessibilityHint={t`Closes this prompt. The next back action leaves this registration step.`}
          onPress={onAcknowledgeExit}
          className="-mr-3 self-end"
          testID={`${testID}.close`}
        >
          <MavuIcon name="x" size={24} className="text-icon-neutral-strong" />
        </IconButton>

        <ScrollView
          showsVerticalScrollIndicator={false}
          className="shrink grow-0"
          testID={`${testID}.content-scroll`}
        >
          <View ref={titleRef} accessible role="heading" className="pb-3 outline-none">
            <Text
              variant="ppmoriTitle2High"
              maxFontSize={ONBOARDING_FONT_CAPS.trustExitModalTitle}
              className="text-center text-neutral-strongest"
            >
              {t`Privacy matters to us`}
            </Text>
          </View>
          <TrustBullet icon="circle-questionmark">
            {t`The FCC requires identity verification to provide free captioned phone calls to those who qualify.`}
          </TrustBullet>
          <TrustBullet icon="shield-keyhole" className="my-3">
            {t`Your information is encrypted and never sold or shared with third parties`}
          </TrustBullet>
          <TrustBullet
            icon="checklist"
            iconContainerClassName="rounded-lg bg-success-weaker-enabled"
            iconClassName="text-icon-success-stronger"
          >
            {t`You’re almost done - just a couple more steps to free calls.`}
          </TrustBullet>
        </ScrollView>

        <View className="gap-2 pt-4">
          <OnboardingPrimaryButton
            onPress={onContinue}
            accessibilityHint={t`Continues registration on this step.`}
            testID={`${testID}.continue`}
          >
            {t`Continue registration`}
          </OnboardingPrimaryButton>
          <Pressable
            role="button"
            accessibilityHint={t`Opens a support article about FCC identity verification and personal information.`}
            onPress={onSupport}
            className="h-12 w-full items-center justify-center rounded-full px-4 active:bg-neutral-weak"
            testID={`${testID}.support`}
          >
            <Text
              variant="body2High"
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.8}
              maxFontSize={ONBOARDING_FONT_CAPS.trustExitModalCtaLabel}
              className="text-neutral-strongest"
            >
              {t`Talk to support`}
            </Text>
          </Pressable>
        </View>
      </View>
    </View>
  );
}

interface TrustBulletProps {
  icon: MavuIconName;
  iconClassName?: string;
  iconContainerClassName?: string;
  className?: string;
  children: ReactNode;
}

const TrustBullet = ({
  icon,
  iconClassName,
  iconContainerClassName,
  className,
  children,
}: TrustBulletProps) => (
  <View className={cn("flex-row items-center gap-2.5 py-2.5", className)}>
    <View
      className={cn(
        "size-8 items-center justify-center rounded-full bg-secondary-weakest-enabled",
        iconContainerClassName,
      )}
    >
      <MavuIcon name={icon} size={16} className={cn("text-icon-secondary-stronger", iconClassName)} />
    </View>
    <Text
      variant="body2Normal"
      maxFontSize={ONBOARDING_FONT_CAPS.trustExitModalBody}
      className="flex-1 text-neutral-strong"
    >
      {children}
    </Text>
  </View>
);
