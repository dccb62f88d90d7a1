import { useLingui } from "@lingui/react/macro";
import { ProfileChangeSheet } from "./profile-change-sheet";
import { useNameChangeController } from "./use-name-change-controller";

export function NameChangeSheetScreen() {
  const { t } = useLingui();
  const ctrl = useNameChangeController();
  return (
    <ProfileChangeSheet
      testID="profile.name-change"
      title={t`Update your full name`}
      label={t`Name`}
      fieldID="name"
      field={{
        value: ctrl.name,
        onChangeText: ctrl.handleNameChange,
        placeholder: t`Full legal name`,
        clearAccessibilityLabel: t`Clear name`,
        accessibilityLabel: t`Full legal name`,
        accessibilityHint: t`Enter your full legal name`,
        autoCapitalize: "words",
        autoComplete: "name",
        textContentType: "name",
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
