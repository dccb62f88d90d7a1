/*
 * Draws the bottom sheet that interrupts onboarding with an illustration, a text and up to two
 * actions. OnboardingOutcomeSheet is the shell: it decides whether anything is mounted and how the
 * modal may be dismissed, and passes the rest to OnboardingOutcomeSheetContent, which lays out the
 * parts and can be rendered without the modal. The variant steers both, as it selects the
 * illustration, the spacing and whether there can be a close button. Presses go to the caller's
 * callbacks, and the caller has to set `isPresented` to false to hide the sheet.
 */
import { t } from "@lingui/core/macro";
import type { ReactNode } from "react";
import { View } from "react-native";
import { useBottomSheetBottomPadding } from "#/src/design-system/bottom-sheet-content";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { ModalBottomSheet, type ModalBottomSheetProps } from "#/src/design-system/modal-bottom-sheet";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import { OnboardingPrimaryButton } from "./primary-button";
import { ScreenWindow } from "./screen-window";
import { ONBOARDING_FONT_CAPS, useOnboardingSkipForNowCtaLabelTextProps } from "./typography";

export type OnboardingOutcomeVariant =
  | "error"
  | "vpn"
  | "country-not-supported"
  | "voip"
  | "waitlist-eligible"
  | "waitlist-ineligible"
  | "demo-unavailable";

type OnboardingOutcomeIllustration = "general" | "vpn" | "location" | "waitlist" | "info";

/**
 * A new variant needs an entry here to compile. The entry also puts it into
 * NON_DISMISSIBLE_VARIANTS, which is built from these keys.
 */
const ILLUSTRATIONS: Record<OnboardingOutcomeVariant, OnboardingOutcomeIllustration> = {
  error: "general",
  vpn: "vpn",
  "country-not-supported": "location",
  voip: "general",
  "waitlist-eligible": "waitlist",
  "waitlist-ineligible": "info",
  "demo-unavailable": "general",
};

/**
 * The class names go to the views, while `paddingBottom` is a number for
 * useBottomSheetBottomPadding, whose result pads the scrolled content.
 */
const USUAL = { header: "h-[52px]", content: "px-6", copy: "mt-6", paddingBottom: 40 };
/** For the sheet with a form, which needs more room. */
const WITH_FORM = { header: "h-[60px]", content: "px-8", copy: "mt-4", paddingBottom: 24 };

/** Height below a focused field that is kept above the keyboard, too, for the field's error. */
const FIELD_ERROR_ROOM = 34;

/** Sheets that the user can close only by their own buttons. */
export const NON_DISMISSIBLE_VARIANTS: ReadonlySet<OnboardingOutcomeVariant> = new Set(
  Object.keys(ILLUSTRATIONS) as OnboardingOutcomeVariant[],
);

export interface OnboardingOutcomeAction {
  onPress: () => void;
  label: ReactNode;
  disabled?: boolean;
  /**
   * Only the primary button uses this; SecondaryAction doesn't read it.
   */
  loading?: boolean;
  accessibilityHint?: string;
  testID?: string;
  /**
   * Drawn only by the secondary action.
   */
  trailingIconName?: MavuIconName;
}

interface OnboardingOutcomeIconProps {
  /**
   * The info illustration has its own icon, outside the `onboarding-outcome-` names that are put
   * together from this one.
   */
  name: Exclude<OnboardingOutcomeIllustration, "info">;
  className?: string;
  color?: string;
  testID?: string;
}

/**
 * A given `className` replaces the default as a whole, so a caller that wants only another color
 * class has to repeat the size.
 */
export const OnboardingOutcomeIcon = ({
  name,
  className = "size-[72px] text-icon-secondary-strong",
  ...props
}: OnboardingOutcomeIconProps) => (
  <MavuIcon name={`onboarding-outcome-${name}`} className={className} {...props} />
);

/**
 * Builds a part's test ID from the sheet's: "demo.outcome" and "title" give "demo.outcome.title".
 * Without an ID for the sheet, the parts get none from here.
 */
type PartID = (name: string) => string | undefined;

/**
 * The tile is 72 px in both cases, so the smaller info icon doesn't move the text below.
 */
const Illustration = ({ name, partID }: { name: OnboardingOutcomeIllustration; partID: PartID }) => (
  <View
    testID={partID("illustration.tile")}
    className="size-[72px] items-center justify-center overflow-hidden rounded-[26px]"
  >
    {name === "info" ? (
      <MavuIcon
        name="toast-info"
        className="size-12 text-icon-neutral-strong"
        testID={partID("illustration.info")}
      />
    ) : (
      <OnboardingOutcomeIcon name={name} testID={partID(`illustration.${name}`)} />
    )}
  </View>
);

/**
 * The button shows only an icon, so the label is what screen readers say.
 */
const CloseSheetButton = ({ onPress, testID }: { onPress: () => void; testID?: string }) => (
  <Pressable
    role="button"
    accessibilityLabel={t`Close`}
    accessibilityHint={t`Closes this sheet`}
    hitSlop={10}
    onPress={onPress}
    className="size-11 items-center justify-center rounded-full active:opacity-60"
    testID={testID}
  >
    <MavuIcon name="x" className="text-icon-neutral-weak" />
  </Pressable>
);

interface OnboardingOutcomeSheetContentProps {
  variant: OnboardingOutcomeVariant;
  title: string;
  /**
   * A string gets the sheet's text style; other nodes are rendered as they are and have to bring
   * their own.
   */
  body: ReactNode;
  children?: ReactNode;
  primary?: OnboardingOutcomeAction;
  /**
   * Appears only together with `primary`, as it is drawn in the same dock.
   */
  secondary?: OnboardingOutcomeAction;
  onDismissRequest?: () => void;
  testID?: string;
}

/**
 * The scroll view keeps a focused field above the keyboard, and `handled` lets a button react to
 * the first tap while the keyboard is open. With children, the actions move closer to what is
 * above them.
 */
export function OnboardingOutcomeSheetContent({
  variant,
  title,
  body,
  children,
  primary,
  secondary,
  onDismissRequest,
  testID,
}: OnboardingOutcomeSheetContentProps) {
  const partID: PartID = (name) => testID && `${testID}.${name}`;
  const hasForm = variant === "waitlist-eligible";
  const layout = hasForm ? WITH_FORM : USUAL;
  const paddingBottom = useBottomSheetBottomPadding({ androidPadding: layout.paddingBottom });
  // A close button needs both the form variant and a callback. Without it, the header stays as an
  // empty spacer of the same height, so the illustration keeps its place.
  const close = hasForm ? onDismissRequest : undefined;

  return (
    <KeyboardAwareScrollView
      testID={testID}
      bottomOffset={FIELD_ERROR_ROOM}
      bounces={false}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      className="w-full"
      contentContainerStyle={{ paddingBottom }}
    >
      <View
        testID={partID(close ? "header" : "header-spacer")}
        className={cn("w-full flex-row items-center justify-end px-3", layout.header)}
      >
        {close ? <CloseSheetButton onPress={close} testID={partID("close")} /> : null}
      </View>
      <View testID={partID("content")} className={cn("w-full items-center", layout.content)}>
        <Illustration name={ILLUSTRATIONS[variant]} partID={partID} />
        <View testID={partID("copy")} className={cn("w-full items-center gap-3", layout.copy)}>
          <Text
            variant="ppmoriHeading2Normal"
            maxFontSize={ONBOARDING_FONT_CAPS.screenTitle}
            accessibilityRole="header"
            className="text-center text-neutral-strongest"
            testID={partID("title")}
          >
            {title}
          </Text>
          {typeof body === "string" ? (
            <Text
              variant="body2Normal"
              maxFontSize={ONBOARDING_FONT_CAPS.screenSubtitle}
              className={cn("text-center", variant === "voip" ? "text-neutral-weak" : "text-neutral-strong")}
              testID={partID("body")}
            >
              {body}
            </Text>
          ) : (
            body
          )}
        </View>
        {children ? (
          <View testID={partID("body-children")} className="mt-6 w-full">
            {children}
          </View>
        ) : null}
        {primary ? (
          <View testID={partID("cta.dock")} className={cn("w-full gap-2", children ? "mt-6" : "mt-10")}>
            <OnboardingPrimaryButton
              onPress={primary.onPress}
              disabled={primary.disabled}
              loading={primary.loading}
              accessibilityHint={primary.accessibilityHint}
              testID={primary.testID ?? partID("cta.primary")}
            >
              {primary.label}
            </OnboardingPrimaryButton>
            {secondary ? (
              <SecondaryAction
                {...secondary}
                testID={secondary.testID ?? partID("cta.secondary")}
                partID={partID}
              />
            ) : null}
          </View>
        ) : null}
      </View>
    </KeyboardAwareScrollView>
  );
}

/**
 * A component of its own, so that its text hook runs only where there is a secondary action; a
 * hook can't be called inside the condition that decides this.
 */
function SecondaryAction({
  onPress,
  label,
  disabled,
  accessibilityHint,
  trailingIconName,
  testID,
  partID,
}: OnboardingOutcomeAction & { partID: PartID }) {
  const labelTextProps = useOnboardingSkipForNowCtaLabelTextProps();
  return (
    <Pressable
      role="button"
      disabled={disabled}
      accessibilityHint={accessibilityHint}
      hitSlop={10}
      onPress={onPress}
      className="min-h-11 flex-row items-center justify-center gap-2 self-center rounded-full px-4 active:opacity-60"
      testID={testID}
    >
      <Text
        variant="ppmoriHeadingTitle"
        {...labelTextProps}
        className="shrink text-center text-neutral-weak"
        testID={partID("cta.secondary.label")}
      >
        {label}
      </Text>
      {trailingIconName ? (
        <MavuIcon
          name={trailingIconName}
          className="text-icon-neutral-weak"
          testID={partID("cta.secondary.icon")}
        />
      ) : null}
    </Pressable>
  );
}

export interface OnboardingOutcomeSheetProps extends OnboardingOutcomeSheetContentProps {
  isPresented: boolean;
  /** By default, the sheet covers only its screen. A step with a top bar needs a window that covers the bar, too. */
  window?: ModalBottomSheetProps["window"];
}

/** Says why the registration can't go on as planned, and what the user can do. */
export function OnboardingOutcomeSheet({
  isPresented,
  window = ScreenWindow,
  ...content
}: OnboardingOutcomeSheetProps) {
  // Read before the early return, as hooks have to run at each render, presented or not.
  const { colors } = useTheme().tokens;
  // Unmounts the modal and its content together, so a form's own state is gone when the sheet is
  // presented again.
  if (!isPresented) return null;
  // The set holds every variant, so this is false for each of them, and the modal's handle,
  // gestures, back press and outside press are all turned off. The close button of the waitlist
  // form still works, as it calls `onDismissRequest` directly from the content.
  const dismissible = !NON_DISMISSIBLE_VARIANTS.has(content.variant);
  return (
    <ModalBottomSheet
      window={window}
      skipPartiallyExpanded
      dragHandle={dismissible}
      gesturesEnabled={dismissible}
      dismissOnBackPress={dismissible}
      dismissOnOutsidePress={dismissible}
      containerColor={colors.miscellaneous.sheet.background.base}
      topCornerRadius={26}
      onDismissRequest={() => {
        // Checked here again, so a request from the modal is ignored for a sheet that isn't
        // dismissible, whatever caused it.
        if (dismissible) content.onDismissRequest?.();
      }}
      accessibilityLabel={content.title}
      testID={content.testID && `${content.testID}.host`}
    >
      <OnboardingOutcomeSheetContent {...content} />
    </ModalBottomSheet>
  );
}
