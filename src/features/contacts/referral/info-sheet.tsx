/*
 * Builds a bottom sheet with an optional picture, a title, a body and up to two buttons, for
 * callers that supply only the content. The outer component decides how the sheet opens and may be
 * dismissed, and mounts the content only while it is presented. The content scrolls, moves the
 * accessibility focus to the title and reports a wish to close through `onDismissRequest`. The
 * sheet never closes itself: the caller has to set `isPresented` to false.
 */
import { useLingui } from "@lingui/react/macro";
import { type ReactNode, useEffect, useRef } from "react";
import { ScrollView, View } from "react-native";
import { Button, type ButtonVariant } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { ModalBottomSheet } from "#/src/design-system/modal-bottom-sheet";
import { Text, type TypographyVariant } from "#/src/design-system/text";
import { accessibility } from "#/src/platform/accessibility";
import { useFontScale, useInsets } from "#/src/platform/window";

interface InfoSheetAction {
  label: string;
  /**
   * A secondary action without this key gets "grey"; a primary one leaves the choice to `Button`.
   */
  variant?: ButtonVariant;
  /** Shown instead of `leadingIconName` if both are given. */
  leadingIcon?: ReactNode;
  leadingIconName?: MavuIconName;
  leadingIconClassName?: string;
  labelVariant?: TypographyVariant;
  labelClassName?: string;
  onPress?: () => void;
  disabled?: boolean;
  loading?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  /**
   * Replaces the id that the button would get from the sheet, but not the one of its icon.
   */
  testID?: string;
  className?: string;
}

interface InfoSheetContentProps {
  isPresented: boolean;
  onDismissRequest: () => void;
  title: string;
  /**
   * A string is set in the body's text style. Any other node is rendered as it is, so
   * `bodyVariant` and `bodyClassName` have no effect on it.
   */
  body?: ReactNode;
  illustration?: ReactNode;
  /** Shown between the body and the buttons. */
  children?: ReactNode;
  primary?: InfoSheetAction;
  secondary?: InfoSheetAction;
  showCloseButton: boolean;
  titleVariant?: TypographyVariant;
  bodyVariant?: TypographyVariant;
  contentClassName?: string;
  titleClassName?: string;
  bodyClassName?: string;
  closeButtonClassName?: string;
  closeIconClassName?: string;
  testID?: string;
}

function ActionButton({ action, rank, testID }: { action: InfoSheetAction; rank: string; testID?: string }) {
  // What concerns the icon and the label's look is taken out here; the rest is spread onto
  // `Button`, so a new field of the action reaches the button unless it is listed here.
  const { leadingIcon, leadingIconName, leadingIconClassName, labelVariant, labelClassName, ...button } =
    action;
  // For a sheet with the id "info", the first button gets "info.cta.primary" and its named icon
  // "info.cta.primary.icon". Without a sheet id both stay undefined.
  const id = testID && `${testID}.cta.${rank}`;
  // The spread comes after `testID`, which lets the action's own id win. `leadingIconName` is used
  // only if `leadingIcon` is null or undefined.
  return (
    <Button size="lg" testID={id} {...button}>
      {leadingIcon ??
        (leadingIconName ? (
          <Icon
            name={leadingIconName}
            allowFontScaling={false}
            className={leadingIconClassName}
            testID={id && `${id}.icon`}
          />
        ) : null)}
      <Text variant={labelVariant} className={cn("text-center", labelClassName)}>
        {action.label}
      </Text>
    </Button>
  );
}

function InfoSheetContent({
  isPresented,
  onDismissRequest,
  title,
  body,
  illustration,
  children,
  primary,
  secondary,
  showCloseButton,
  titleVariant = "ppmoriHeading2High",
  bodyVariant = "body2Normal",
  contentClassName,
  titleClassName,
  bodyClassName,
  closeButtonClassName,
  closeIconClassName,
  testID,
}: InfoSheetContentProps) {
  const { t } = useLingui();
  const { bottom } = useInsets();
  const heading = useRef<View>(null);
  // The content mounts when the sheet opens, so this runs once for each opening and lets a screen
  // reader begin with the title.
  useEffect(() => {
    if (!isPresented) return;
    // Waits for the next frame before it moves the focus; the cleanup cancels the request if the
    // sheet goes away first.
    const frame = requestAnimationFrame(() => accessibility.setFocus(heading.current));
    return () => cancelAnimationFrame(frame);
  }, [isPresented]);
  const idOf = (part: string) => testID && `${testID}.${part}`;

  // The bottom padding adds 20 to the system's inset, so an inset of 34 gives 54 and the last
  // button stays clear of the screen's edge. Without a close button, a spacer takes its place
  // above the content.
  return (
    <ScrollView
      testID={testID}
      bounces={false}
      className="shrink grow-0"
      contentContainerClassName="px-5 pt-4"
      contentContainerStyle={{ paddingBottom: bottom + 20 }}
    >
      {showCloseButton ? (
        <IconButton
          variant="neutral"
          hitSlop={10}
          accessibilityLabel={t`Close`}
          accessibilityHint={t`Closes this sheet`}
          testID={idOf("close")}
          onPress={onDismissRequest}
          className={cn("self-end", closeButtonClassName)}
        >
          <Icon name="x" className={closeIconClassName} />
        </IconButton>
      ) : (
        <View testID={idOf("header-spacer")} className="h-11" />
      )}
      <View testID={idOf("content")} className={cn("gap-3", contentClassName)}>
        {illustration ? (
          <View testID={idOf("illustration")} className="items-center">
            {illustration}
          </View>
        ) : null}
        <View ref={heading} accessible accessibilityRole="header">
          <Text
            variant={titleVariant}
            testID={idOf("title")}
            className={cn("text-center text-neutral-strongest", titleClassName)}
          >
            {title}
          </Text>
        </View>
        {typeof body === "string" ? (
          <Text
            variant={bodyVariant}
            testID={idOf("body")}
            className={cn("text-center text-neutral-strong", bodyClassName)}
          >
            {body}
          </Text>
        ) : (
          body
        )}
        {children}
      </View>
      {primary || secondary ? (
        <View className={cn("gap-3", children ? "pt-4" : "pt-6")}>
          {primary ? <ActionButton rank="primary" action={primary} testID={testID} /> : null}
          {secondary ? (
            <ActionButton rank="secondary" action={{ variant: "grey", ...secondary }} testID={testID} />
          ) : null}
        </View>
      ) : null}
    </ScrollView>
  );
}

interface InfoSheetProps extends Omit<InfoSheetContentProps, "showCloseButton"> {
  /** Neither a drag, the back key nor a press outside closes the sheet. */
  interactiveDismissDisabled?: boolean;
  /**
   * If left out, the button is shown just when the other ways of dismissing are allowed; a caller
   * that forbids those has to ask for it.
   */
  showCloseButton?: boolean;
  /** Lets the sheet open only to this height at first. */
  presentationDetent?: { height: number };
  showDragIndicator?: boolean;
}

/** A sheet with a text, a picture and up to two buttons. */
export function InfoSheet({
  interactiveDismissDisabled = false,
  showCloseButton = !interactiveDismissDisabled,
  presentationDetent,
  showDragIndicator = true,
  ...content
}: InfoSheetProps) {
  // Read before the early return below, because hooks must run in the same order on each render.
  const hasLargeLetters = useFontScale() > 1;
  if (!content.isPresented) return null;
  const canDismiss = !interactiveDismissDisabled;
  // With a detent of 380 and a font scale of 1, the sheet may first open partially; with a scale
  // of 1.3, or without a detent, it skips that step. The handle is hidden when dragging is off,
  // whatever `showDragIndicator` says.
  return (
    <ModalBottomSheet
      dragHandle={canDismiss && showDragIndicator}
      gesturesEnabled={canDismiss}
      dismissOnBackPress={canDismiss}
      dismissOnOutsidePress={canDismiss}
      // With large letters, a half-open sheet would hide its buttons.
      skipPartiallyExpanded={!presentationDetent || hasLargeLetters}
      minPartialHeight={presentationDetent?.height}
      onDismissRequest={content.onDismissRequest}
    >
      <InfoSheetContent {...content} showCloseButton={showCloseButton} />
    </ModalBottomSheet>
  );
}
