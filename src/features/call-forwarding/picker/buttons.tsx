import { Trans } from "@lingui/react/macro";
import type { Ref } from "react";
import type { LayoutChangeEvent, View } from "react-native";
import type { AnimatedStyle } from "react-native-reanimated";
import { Button, type ButtonProps } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { FadingView } from "#/src/design-system/fading-view";
import { MavuIcon } from "#/src/design-system/icon";
import { Text, TextClassContext } from "#/src/design-system/text";
import { CALL_FORWARDING_TEXT_MAX_FONT_SIZE } from "./constants";

interface CarrierBackButtonProps {
  isFocused: boolean;
  style?: AnimatedStyle;
  onLayout?: (event: LayoutChangeEvent) => void;
  onPress: () => void;
}

/** Leaves the search. */
export const CarrierBackButton = ({ isFocused, style, onLayout, onPress }: CarrierBackButtonProps) => (
  <FadingView
    testID="call-forwarding-layout-back-button-container"
    hidden={!isFocused}
    onLayout={onLayout}
    className="absolute top-0 items-start"
    style={style}
  >
    <Button
      variant="grey"
      size="sm"
      testID="call-forwarding-layout-carrier-back"
      onPress={onPress}
      className="bg-transparent pr-0 pl-3 active:bg-transparent"
    >
      <MavuIcon name="arrow-left" size={20} className="text-icon-neutral-strongest" />
      <TextClassContext value={undefined}>
        <Text
          variant="body2High"
          maxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.focusedBackLabel}
          className="text-neutral-strongest"
        >
          <Trans>Back</Trans>
        </Text>
      </TextClassContext>
    </Button>
  </FadingView>
);

export interface PrimaryAction
  extends Pick<
    ButtonProps,
    | "disabled"
    | "variant"
    | "className"
    | "loading"
    | "onPress"
    | "testID"
    | "accessibilityLabel"
    | "accessibilityHint"
  > {
  children: string;
}

export const CallForwardingLayoutCta = ({
  ref,
  primaryAction: {
    children,
    disabled = false,
    variant = "secondary",
    className,
    testID = "call-forwarding-layout-button",
    ...button
  },
}: {
  ref?: Ref<View>;
  primaryAction: PrimaryAction;
}) => (
  <Button
    {...button}
    ref={ref}
    size="lg"
    variant={variant}
    disabled={disabled}
    testID={testID}
    className={cn("w-full", disabled && "bg-neutral-weaker opacity-100 active:bg-neutral-weaker", className)}
  >
    <Text
      variant="body1High"
      maxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.ctaLabel}
      className={disabled ? "text-neutral-weaker" : "text-onsecondary-strongest"}
    >
      {children}
    </Text>
  </Button>
);
