import type { StyleProp, ViewStyle } from "react-native";
import { cn } from "#/src/design-system/cn";
import {
  type ConsentStatement,
  ConsentStatementContent,
  ConsentStatementPanelFrame,
} from "#/src/features/compliance";
import { useOnboardingConsentStatementTextProps } from "../../kit";

/** The button to sign appears after this time: no user can have read the statement sooner. */
export const SIGNING_DELAY_MS = 1000;

interface OnboardingConsentStatementPanelProps {
  statement: ConsentStatement;
  scrollable?: boolean;
  className?: string;
  style?: StyleProp<ViewStyle>;
  testIDBase: string;
}

export function OnboardingConsentStatementPanel({
  statement,
  scrollable,
  className,
  style,
  testIDBase,
}: OnboardingConsentStatementPanelProps) {
  return (
    <ConsentStatementPanelFrame
      scrollable={scrollable}
      fadeSurface="transparentFills"
      className={cn("rounded-[20px] bg-transparent-fills-thick", className)}
      style={style}
      contentContainerClassName="px-4 py-3"
      testID={`${testIDBase}.panel`}
      scrollTestID={`${testIDBase}.scroll`}
      bottomFadeTestID={`${testIDBase}.bottom-fade`}
    >
      <ConsentStatementContent
        statement={statement}
        itemVariant="bodySmNormal"
        className="p-0"
        testID={`${testIDBase}.bullets`}
        {...useOnboardingConsentStatementTextProps()}
      />
    </ConsentStatementPanelFrame>
  );
}
