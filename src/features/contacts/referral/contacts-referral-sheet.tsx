/*
 * Fills the general info sheet with the texts, the waving hand and the two share buttons of the
 * invitation to friends. It keeps no state: the caller says whether the sheet is open and whether
 * a share is running, and receives the presses through callbacks.
 */
import { useLingui } from "@lingui/react/macro";
import { useTheme } from "#/src/design-system/theme";
import { InfoSheet } from "./info-sheet";
import { AnimatedContactsReferralWaveIcon, ContactsReferralIMessageIcon } from "./wave-icon";

interface ContactsReferralSheetProps {
  isPresented: boolean;
  /**
   * Turns off closing by drag, back key or outside press. The close button stays and still calls
   * `onDismissRequest`, so the caller has to decide what a close means during a share.
   */
  isShareInProgress: boolean;
  onDismissRequest: () => void;
  onTextMessagePress: () => void;
  onLinkPress: () => void;
}

/**
 * Also the start of the ids that the info sheet derives itself, such as
 * `contacts-referral-sheet.close`.
 */
const TEST_ID = "contacts-referral-sheet";

export function ContactsReferralSheet({
  isPresented,
  isShareInProgress,
  onDismissRequest,
  onTextMessagePress,
  onLinkPress,
}: ContactsReferralSheetProps) {
  const { t } = useLingui();
  // The message icon is tinted with the text colour that belongs to the `secondary` variant of its
  // button; change the two together.
  const { text } = useTheme().tokens.colors;
  return (
    <InfoSheet
      isPresented={isPresented}
      onDismissRequest={onDismissRequest}
      interactiveDismissDisabled={isShareInProgress}
      showCloseButton
      closeButtonClassName="bg-neutral-strong shadow-lg"
      title={t`Invite friends to Mavu`}
      titleVariant="ppmoriTitle1High"
      body={t`Love using Mavu? Share it with friends and family and help them stay connected too!`}
      bodyVariant="ppmoriBody2Normal"
      illustration={<AnimatedContactsReferralWaveIcon size={40} isPresented={isPresented} />}
      presentationDetent={{ height: 380 }}
      showDragIndicator={false}
      testID={TEST_ID}
      primary={{
        label: t`Share via a text message`,
        variant: "secondary",
        labelVariant: "ppmoriBody1High",
        leadingIcon: <ContactsReferralIMessageIcon size={24} tintColor={text.onsecondary.strongest} />,
        accessibilityLabel: t`Share via a text message`,
        accessibilityHint: t`Opens the native text message composer with an invite to Mavu`,
        testID: `${TEST_ID}.share-text-message`,
        onPress: onTextMessagePress,
      }}
      secondary={{
        label: t`Share a link`,
        variant: "neutral",
        labelVariant: "ppmoriBody1High",
        leadingIconName: "share",
        accessibilityLabel: t`Share a link`,
        accessibilityHint: t`Opens the share sheet with an invite to Mavu`,
        testID: `${TEST_ID}.share-link`,
        onPress: onLinkPress,
      }}
    />
  );
}
