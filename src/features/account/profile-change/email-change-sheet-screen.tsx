import { useLingui } from "@lingui/react/macro";
import { ProfileChangeSheet } from "./profile-change-sheet";
import { useEmailChangeController } from "./use-email-change-controller";

export function EmailChangeSheetScreen() {
  const { t } = useLingui();
  const ctrl = useEmailChangeController();
  return (
    <ProfileChangeSheet
      testID="profile.email-change"
      title={t`Update your email address`}
      label={t`Email`}
      fieldID="email"
      field={{
        value: ctrl.email,
        onChangeText: ctrl.handleEmailChange,
        placeholder: t`Email address`,
        clearAccessibilityLabel: t`Clear email`,
        accessibilityLabel: t`Email address`,
        accessibilityHint: t`Enter your updated email address`,
        autoCapitalize: "none",
        autoComplete: "email",
        inputMode: "email",
        keyboardType: "email-address",
        textContentType: "emailAddress",
      }}
      error={ctrl.error}
      isSubmitting={ctrl.isSubmitting}
      isSubmitDisabled={ctrl.isSubmitDisabled}
      onSubmit={() => void ctrl.handleSubmit()}
      onDismiss={ctrl.handleDismiss}
      onContactSupport={ctrl.handleContactSupport}
    />
  );
}
