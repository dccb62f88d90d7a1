import { useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { ScrollView, View } from "react-native";
import Animated, { FadeIn, FadeInDown } from "react-native-reanimated";
import { Button, type ButtonProps } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { OverlayWindow } from "#/src/design-system/overlay-window";
import { Text, type TextProps, useCappedTextStyle } from "#/src/design-system/text";
import { AppIconTransitionHero } from "./hero/app-icon-transition-hero";

const OVERLAY_IN = FadeIn.duration(180);
const CARD_IN = FadeInDown.duration(220).delay(50);

const CLOSE_HIT_SLOP = { top: 6, right: 6, bottom: 6, left: 6 };

const TITLE = { fontSize: 25, lineHeight: 30, maxFontSize: 30 };
const BODY = { fontSize: 16, lineHeight: 24, maxFontSize: 22 };
const LABEL = { fontSize: 16, lineHeight: 20, maxFontSize: 24 };

type Sizes = typeof TITLE;

const CappedText = ({ sizes, style, ...props }: TextProps & { sizes: Sizes }) => (
  <Text {...props} allowFontScaling={false} style={[useCappedTextStyle(sizes), style]} />
);

const Paragraph = ({ children }: { children: ReactNode }) => (
  <CappedText sizes={BODY} variant="ppmoriBody2Normal" className="text-center text-neutral-stronger">
    {children}
  </CappedText>
);

function DefaultBody() {
  const { t } = useLingui();
  return (
    <View className="gap-4">
      <Paragraph>{t`We’ve updated our name and look but kept the calling experience you know.`}</Paragraph>
      <Paragraph>{t`Your account, contacts, and settings remain unchanged.`}</Paragraph>
    </View>
  );
}

const LabelledButton = ({ label, textClassName, ...props }: ButtonProps & LabelProps) => (
  <Button {...props}>
    <CappedText
      sizes={LABEL}
      variant="body2High"
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.85}
      className={textClassName}
    >
      {label}
    </CappedText>
  </Button>
);

interface LabelProps {
  label: string;
  textClassName?: string;
}

interface RebrandPromotionModalProps {
  visible?: boolean;
  title?: string;
  body?: ReactNode;
  primaryLabel?: string;
  learnMoreLabel?: string;
  onPrimaryPress?: () => void;
  onLearnMorePress?: () => void;
  /** Without it, closing is the same as the primary button. */
  onClosePress?: () => void;
  className?: string;
  cardClassName?: string;
  testID?: string;
}

function Dialog({
  title,
  body = <DefaultBody />,
  primaryLabel,
  learnMoreLabel,
  onPrimaryPress,
  onLearnMorePress,
  onClosePress = onPrimaryPress,
  className,
  cardClassName,
  testID = "rebrand-promotion.modal",
}: RebrandPromotionModalProps) {
  const { t } = useLingui();
  const heading = title ?? t`Quendo is now Mavu`;
  return (
    <Animated.View
      entering={OVERLAY_IN}
      accessibilityViewIsModal
      className={cn("absolute inset-0 z-50 items-center justify-center bg-black/50 px-4 py-6", className)}
      testID={`${testID}.overlay`}
    >
      <Animated.View
        role="dialog"
        entering={CARD_IN}
        className={cn(
          "max-h-full w-full max-w-[358px] overflow-hidden rounded-[32px] bg-miscellaneous-sheet-background-base",
          cardClassName,
        )}
        testID={testID}
      >
        <ScrollView
          alwaysBounceVertical={false}
          showsVerticalScrollIndicator={false}
          contentContainerClassName="gap-6 py-4"
          style={{ flexGrow: 0 }}
        >
          <View className="z-10 h-8 flex-row justify-end px-4">
            <IconButton
              variant="grey"
              size="sm"
              hitSlop={CLOSE_HIT_SLOP}
              onPress={onClosePress}
              aria-label={t`Close`}
              accessibilityHint={t`Closes this popup`}
              className="size-8 bg-neutral-weak"
              testID={`${testID}.close`}
            >
              <Icon name="x" className="size-5" />
            </IconButton>
          </View>
          <View className="items-center gap-6 px-4">
            <AppIconTransitionHero />
            <View className="gap-2">
              <CappedText
                sizes={TITLE}
                variant="ppmoriTitle1High"
                role="heading"
                className="text-center text-neutral-strongest"
              >
                {heading}
              </CappedText>
              {body}
            </View>
          </View>
          <View className="gap-2 px-4">
            <LabelledButton
              label={primaryLabel ?? t`Continue`}
              accessibilityHint={t`Continues past the migration popup`}
              onPress={onPrimaryPress}
              className="min-h-12 w-full"
              testID={`${testID}.update`}
            />
            <LabelledButton
              variant="naked"
              label={learnMoreLabel ?? t`Learn more`}
              textClassName="text-brand-strong"
              accessibilityHint={t`Opens more information about the Quendo to Mavu migration`}
              onPress={onLearnMorePress}
              className="w-full"
              testID={`${testID}.learn-more`}
            />
          </View>
        </ScrollView>
      </Animated.View>
    </Animated.View>
  );
}

/** The news that the app has another name. */
export const RebrandPromotionModal = ({ visible = true, ...props }: RebrandPromotionModalProps) =>
  visible ? (
    <OverlayWindow onBackPress={() => (props.onClosePress ?? props.onPrimaryPress)?.()}>
      <Dialog {...props} />
    </OverlayWindow>
  ) : null;
