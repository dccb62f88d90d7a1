import type { ReactNode } from "react";
import { View } from "react-native";
import { Button, type ButtonProps } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { STEPPER_ROOM } from "./stepper";

const KEYBOARD_GAP = 12;

/** A screen reader begins here whenever the step comes to the front. */
export function StepTitle({ children }: { children: ReactNode }) {
  return (
    <View ref={useAccessibilityAutoFocus()} accessible role="heading">
      <Text variant="title3High" className="text-center text-neutral-strongest">
        {children}
      </Text>
    </View>
  );
}

export const StepIcon = ({ name }: { name: MavuIconName }) => (
  <View className="size-18 items-center justify-center self-center rounded-3xl bg-transparent-fills-thick">
    <MavuIcon name={name} size={36} className="text-icon-neutral-strongest" />
  </View>
);

/** The step's buttons, above the dots or the keyboard. */
export function StepFooter({ children }: { children: ReactNode }) {
  const keyboardHeight = useKeyboardHeight();
  const { bottom } = useInsets();
  return (
    <View
      className="gap-2 px-6 pt-3"
      style={{ paddingBottom: keyboardHeight > 0 ? keyboardHeight + KEYBOARD_GAP : bottom + STEPPER_ROOM }}
    >
      {children}
    </View>
  );
}

export const ContinueButton = ({
  children,
  disabled = false,
  ...props
}: Pick<ButtonProps, "disabled" | "onPress" | "testID"> & { children: string }) => (
  <Button
    variant="secondary"
    size="lg"
    disabled={disabled}
    className={cn(disabled && "bg-neutral-weaker opacity-100")}
    {...props}
  >
    <Text variant="body2High" maxFontSize={24} className={cn(disabled && "text-neutral-weak")}>
      {children}
    </Text>
  </Button>
);
