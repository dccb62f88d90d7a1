import { useLingui } from "@lingui/react/macro";
import { useNavigation } from "expo-router";
import { useRef, useState } from "react";
import { type TextInput, View } from "react-native";
import { FormName } from "#/src/api/compliance-rules";
import { useComplianceSignatures, useSignConsent } from "#/src/api/queries/compliance";
import { useDeferredInputFocus } from "#/src/design-system/focus";
import { Input } from "#/src/design-system/input";
import { toast } from "#/src/design-system/toast";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { closeComplianceStack } from "../navigation";
import { getSignatureValidationError, normalizeSignature } from "../signature";
import { useLeaveWhenLost } from "../use-leave-when-lost";
import { ConsentSheet, ConsentSheetTitle } from "./consent-sheet";
import { SheetButtons } from "./sheet-buttons";
import { useFormOfSheet } from "./use-form-of-sheet";

function useConsentSignatureSheetController() {
  const { t } = useLingui();
  const navigation = useNavigation();
  const isMounted = useIsMounted();
  const { form, formId } = useFormOfSheet();
  // The terms of the other service, IP Relay, are accepted without a name.
  const isSignedByName = form === FormName.IP_CTS;
  const currentName = useComplianceSignatures().data?.[FormName.IP_CTS]?.signatureName;
  const { mutateAsync, isPending } = useSignConsent();
  /** Undefined until the user types; the field then shows the name of the current signature. */
  const [typed, setTyped] = useState<string>();
  const [submitError, setSubmitError] = useState<string>();
  const signature = typed ?? currentName ?? "";
  const signatureName = normalizeSignature(signature);
  useLeaveWhenLost(!isSignedByName, () => closeComplianceStack(navigation));

  const handleCancel = () => {
    dismissKeyboard();
    closeComplianceStack(navigation);
  };

  const sign = async () => {
    if (!isSignedByName || formId === undefined || isPending) return;
    const invalid = getSignatureValidationError(signature);
    setSubmitError(invalid);
    if (invalid) return;
    try {
      await mutateAsync({ body: { form_id: formId, signature_name: signatureName } });
    } catch {
      toast.error(t`Something went wrong`);
      return;
    }
    if (!isMounted.current) return;
    handleCancel();
    toast.success(t`We updated your signature`);
  };

  return {
    signature,
    submitError,
    isSubmitting: isPending,
    canSubmit: formId !== undefined && signatureName !== "" && !isPending,
    handleChangeSignature(text: string): void {
      setTyped(text);
      setSubmitError(undefined);
    },
    handleSubmit: () => void sign(),
    handleCancel,
  };
}

export function ConsentSignatureSheetScreen() {
  const { t } = useLingui();
  const ctrl = useConsentSignatureSheetController();
  const field = useRef<TextInput>(null);
  useDeferredInputFocus(field);
  return (
    <ConsentSheet isBusy={ctrl.isSubmitting} testID="consent-signature">
      <View testID="consent-signature-sheet" className="gap-6">
        <ConsentSheetTitle>{t`Edit your signature`}</ConsentSheetTitle>
        <Input
          size="compact"
          borderTone="neutral"
          error={ctrl.submitError}
          testID="consent-signature-sheet-signature-field"
        >
          <Input.Text
            ref={field}
            value={ctrl.signature}
            onChangeText={ctrl.handleChangeSignature}
            onSubmitEditing={ctrl.handleSubmit}
            placeholder={t`Your signature`}
            accessibilityLabel={t`Your signature`}
            textVariant="title3"
            autoCapitalize="words"
            autoCorrect={false}
            returnKeyType="done"
            submitBehavior="submit"
            clearable
            clearAccessibilityLabel={t`Clear signature`}
            testID="consent-signature-sheet-signature"
          />
        </Input>
        <SheetButtons
          testID="consent-signature-sheet-"
          submitLabel={t`Sign`}
          isPending={ctrl.isSubmitting}
          canSubmit={ctrl.canSubmit}
          onSubmit={ctrl.handleSubmit}
          onCancel={ctrl.handleCancel}
        />
      </View>
    </ConsentSheet>
  );
}
