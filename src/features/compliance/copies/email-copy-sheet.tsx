import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { useSubmitConsentEmailCopy } from "#/src/api/queries/compliance";
import { useGetUser } from "#/src/api/queries/user";
import { Input } from "#/src/design-system/input";
import { toast } from "#/src/design-system/toast";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { validateEmail } from "#/src/foundation/email";
import { useLeaveToPrivacy } from "../consent/use-consent-controller";
import { ConsentSheet, ConsentSheetTitle } from "./consent-sheet";
import { SheetButtons } from "./sheet-buttons";
import { useFormOfSheet } from "./use-form-of-sheet";

function useConsentEmailCopyController() {
  const { t } = useLingui();
  const { formId, isLoading: isFormLoading } = useFormOfSheet();
  const { data: ownEmail, isLoading: isUserLoading } = useGetUser((user) => user.email);
  const { mutateAsync, isPending } = useSubmitConsentEmailCopy();
  const isMounted = useIsMounted();
  const handleCancel = useLeaveToPrivacy();
  /** Undefined until the user types; the field then shows the user's known address. */
  const [typed, setTyped] = useState<string>();
  const [emailError, setEmailError] = useState<string>();
  const email = typed ?? ownEmail ?? "";
  const isLoading = isFormLoading || isUserLoading || isPending;

  const send = async () => {
    if (isPending) return;
    const invalid = validateEmail(email);
    setEmailError(invalid);
    if (invalid) return;
    if (formId === undefined) {
      toast.error(t`Something went wrong`);
      return;
    }
    try {
      await mutateAsync({ body: { email: email.trim(), form_id: formId } });
    } catch {
      toast.error(t`Could not email your consent`);
      return;
    }
    if (isMounted.current) handleCancel();
    toast.success(t`We emailed you a copy of your consent`);
  };

  return {
    email,
    emailError,
    isSubmitting: isPending,
    isSubmitDisabled: isLoading || formId === undefined,
    handleEmailChange(text: string): void {
      setTyped(text);
      setEmailError(undefined);
    },
    handleSubmit: () => void send(),
    handleCancel,
  };
}

export function ConsentEmailCopySheetScreen() {
  const { t } = useLingui();
  const ctrl = useConsentEmailCopyController();
  return (
    <ConsentSheet isBusy={ctrl.isSubmitting} testID="consent-email-copy">
      <ConsentSheetTitle>{t`Please confirm your email address`}</ConsentSheetTitle>
      <Input error={ctrl.emailError} testID="consent-email-copy.email-container">
        <Input.Text
          value={ctrl.email}
          onChangeText={ctrl.handleEmailChange}
          readOnly={ctrl.isSubmitting}
          placeholder={t`Email address`}
          accessibilityLabel={t`Email address`}
          accessibilityHint={t`Enter the email address where we should send the consent copy.`}
          keyboardType="email-address"
          inputMode="email"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
          testID="consent-email-copy.email"
        />
      </Input>
      <SheetButtons
        testID="consent-email-copy."
        submitLabel={t`Send a copy`}
        isPending={ctrl.isSubmitting}
        canSubmit={!ctrl.isSubmitDisabled}
        onSubmit={ctrl.handleSubmit}
        onCancel={ctrl.handleCancel}
      />
    </ConsentSheet>
  );
}
