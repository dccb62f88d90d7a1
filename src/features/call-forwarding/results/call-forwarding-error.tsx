/*
 * Lays out an error page from parts that the caller passes as children: a warning mark, then the
 * texts, then the buttons. The root sorts the children by component type, so the parts are hung on
 * it as properties and have to be used from there. Each part sets its own look, and the caller may
 * adjust it through props.
 */
import { Children, isValidElement, type ReactNode } from "react";
import { ScrollView, View } from "react-native";
import { Button, type ButtonProps } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text, type TextProps } from "#/src/design-system/text";

/**
 * The white disc is 24 wide and the icon 32, so the disc stays inside the icon's edge and backs
 * its middle. Screen readers skip both, since the title says what matters.
 */
const WarningMark = () => (
  <View
    aria-hidden
    importantForAccessibility="no-hide-descendants"
    className="size-8 items-center justify-center"
  >
    <View className="absolute size-6 rounded-full bg-white" />
    <MavuIcon name="info-filled" size={32} allowFontScaling={false} className="text-icon-warning-strong" />
  </View>
);

const CallForwardingErrorTitle = ({
  variant = "ppmoriTitle2High",
  accessibilityRole = "header",
  maxFontSize = 32,
  className,
  ...text
}: TextProps) => (
  <Text
    {...text}
    variant={variant}
    accessibilityRole={accessibilityRole}
    maxFontSize={maxFontSize}
    className={cn("text-center text-neutral-strongest", className)}
  />
);

/**
 * The variant stands after the spread, so one passed in by the caller has no effect, unlike in the
 * title.
 */
const CallForwardingErrorSubtitle = ({ maxFontSize = 24, className, ...text }: TextProps) => (
  <Text
    {...text}
    variant="body1Normal"
    maxFontSize={maxFontSize}
    className={cn("text-center text-neutral-strongest", className)}
  />
);

function CallForwardingErrorButton({ variant, className, children, ...button }: ButtonProps) {
  // A button without a variant counts as a wide one. The others are small and keep a height of 44,
  // while the negative margin takes back 12 of the gap above and below.
  const isWide = variant === undefined || variant === "primary" || variant === "secondary";
  return (
    <Button
      {...button}
      variant={variant}
      size={isWide ? "md" : "sm"}
      className={cn(isWide ? "w-full" : "-my-3 min-h-11 self-center", className)}
    >
      <Text
        variant={variant === "secondary" ? "ppmoriBody2High" : "body2High"}
        maxFontSize={32}
        className={cn("text-center", variant === "secondary" && "text-onsecondary-strongest")}
      >
        {children}
      </Text>
    </Button>
  );
}

/**
 * Compares the component itself, so a button wrapped in another component or in a fragment is
 * placed among the texts.
 */
const isAction = (child: ReactNode) => isValidElement(child) && child.type === CallForwardingErrorButton;

/** What went wrong, and below it, in whatever order they are given, the ways on. */
function CallForwardingErrorRoot({ children, testID }: { children: ReactNode; testID?: string }) {
  // Flattens nested arrays, drops null and booleans and gives each part a key, so conditional
  // children can be passed as they are.
  const parts = Children.toArray(children);
  return (
    <ScrollView
      testID={testID}
      className="flex-1 bg-miscellaneous-sheet-background-neutral"
      contentContainerClassName="grow items-center justify-center gap-6 px-6 pt-[104px] pb-10"
    >
      <WarningMark />
      <View className="items-center gap-2">{parts.filter((part) => !isAction(part))}</View>
      <View className="w-full max-w-[340px] gap-5">{parts.filter(isAction)}</View>
    </ScrollView>
  );
}

CallForwardingErrorRoot.displayName = "CallForwardingError";
CallForwardingErrorTitle.displayName = "CallForwardingError.Title";
CallForwardingErrorSubtitle.displayName = "CallForwardingError.Subtitle";
CallForwardingErrorButton.displayName = "CallForwardingError.Button";

export const CallForwardingError = Object.assign(CallForwardingErrorRoot, {
  Title: CallForwardingErrorTitle,
  Subtitle: CallForwardingErrorSubtitle,
  Button: CallForwardingErrorButton,
});
