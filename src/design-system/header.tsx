import { t } from "@lingui/core/macro";
import type { ReactNode } from "react";
import { View } from "react-native";
import { useArrivalFocus } from "./arrival-focus";
import { cn } from "./cn";
import { Icon } from "./icon";
import { IconButton, type IconButtonProps } from "./icon-button";
import { Text } from "./text";
import { useGoBack } from "./use-go-back";

/** The largest sizes that the phone's font scale may give the texts of a header. */
export const HEADER_FONT_CAPS = { title: 18 } as const;

/** The platform's own back button stays hidden: `headerBackButton` draws the only one. */
export const IS_IOS_26_PLUS = false;

const Title = ({ children }: { children?: ReactNode }) => (
  <Text
    ref={useArrivalFocus()}
    variant="ppmoriBody2High"
    role="heading"
    className="text-center text-neutral-strongest"
    numberOfLines={1}
    maxFontSize={HEADER_FONT_CAPS.title}
  >
    {children}
  </Text>
);

/** A browser's stack calls it as a function, which can have no hooks of its own. */
export const HeaderTitleText = ({ children }: { children?: ReactNode }) => <Title>{children}</Title>;

interface BackChevronProps
  extends Pick<
    IconButtonProps,
    "onPress" | "disabled" | "accessibilityLabel" | "accessibilityHint" | "className" | "testID" | "hitSlop"
  > {
  iconClassName?: string;
}

export const BackChevron = ({ accessibilityLabel, iconClassName, ...props }: BackChevronProps) => (
  <IconButton variant="naked" size="sm" aria-label={accessibilityLabel ?? t`Back`} {...props}>
    <Icon
      name="chevron-left"
      allowFontScaling={false}
      className={cn("size-8 text-icon-neutral-strong", iconClassName)}
    />
  </IconButton>
);

export function HeaderBackButton() {
  const goBack = useGoBack();
  return (
    <View className="-ml-[4.5px]">
      <BackChevron
        onPress={goBack}
        accessibilityHint={t`Returns to the previous screen`}
        iconClassName="text-icon-neutral-stronger"
      />
    </View>
  );
}

export const headerBackButton = () => <HeaderBackButton />;
