import { useLingui } from "@lingui/react/macro";
import { useNavigation } from "expo-router";
import { View } from "react-native";
import { useSubmitConsentPaperCopy } from "#/src/api/queries/compliance";
import { useGetUser } from "#/src/api/queries/user";
import { Alert } from "#/src/design-system/alert";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { closeComplianceStack } from "../navigation";
import { useLeaveWhenLost } from "../use-leave-when-lost";
import { toPaperCopyAddress, trimmedOrUndefined } from "./consent-paper-copy-form";
import { ConsentSheet, ConsentSheetTitle } from "./consent-sheet";
import { PaperCopy } from "./paper-copy";
import { SheetButtons } from "./sheet-buttons";
import { useFormOfSheet } from "./use-form-of-sheet";
import { usePaperCopyForm } from "./use-paper-copy-form";

function useConsentPaperCopyController() {
  const { t } = useLingui();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const isMounted = useIsMounted();
  const { form, formId } = useFormOfSheet();
  const { mutateAsync, isPending } = useSubmitConsentPaperCopy();
  const user = useGetUser(({ email, address }) => ({ email, address })).data;
  const paperCopyForm = usePaperCopyForm(
    user && {
      mailTo: user.email ?? "",
      homeAddress: user.address?.formatted_address ?? "",
      apt: user.address?.apt ?? "",
    },
  );
  useLeaveWhenLost(!form, () => closeComplianceStack(navigation));

  const dismissConsentFlow = () => {
    dismissKeyboard();
    closeComplianceStack(navigation);
  };
  const backToMavu = { text: t`Back to Mavu`, onPress: dismissConsentFlow };

  const order = async () => {
    const { mailTo, homeAddress, apt, notes } = paperCopyForm.values;
    const missing = {
      mailTo: mailTo.trim() ? undefined : t`Enter who we should mail this to.`,
      homeAddress: homeAddress.trim() ? undefined : t`Enter your mailing address.`,
    };
    paperCopyForm.setErrors(missing);
    if (missing.mailTo || missing.homeAddress || formId === undefined || isPending) return;
    const notesText = trimmedOrUndefined(notes);
    try {
      await mutateAsync({
        body: {
          form_id: formId,
          mail_to: mailTo.trim(),
          ...(notesText && { notes: notesText }),
          address: toPaperCopyAddress(user?.address ?? undefined, homeAddress.trim(), apt),
        },
      });
    } catch {
      if (!isMounted.current) return;
      Alert.alert(
        t`Something went wrong.`,
        t`We weren't able to process your request. Please try again or contact our team for help.`,
        [{ text: t`Dismiss`, style: "cancel" }, backToMavu],
      );
      return;
    }
    if (!isMounted.current) return;
    dismissKeyboard();
    Alert.alert(t`All done!`, t`Expect to receive the consent by mail in 7-14 business days.`, [backToMavu]);
  };

  return {
    paperCopyForm,
    isPending,
    canSubmit: formId !== undefined && !isPending,
    handleSubmit: () => void order(),
    handleCancel(): void {
      if (isPending) return;
      dismissKeyboard();
      goBack();
    },
  };
}

export function ConsentPaperCopySheetScreen() {
  const { t } = useLingui();
  const ctrl = useConsentPaperCopyController();
  const optional = t`(optional)`;
  return (
    <ConsentSheet isBusy={ctrl.isPending} testID="consent-paper-copy">
      <View testID="consent-paper-copy-sheet" className="gap-5">
        <ConsentSheetTitle>{t`Please confirm your \n mailing address`}</ConsentSheetTitle>
        <PaperCopy form={ctrl.paperCopyForm} disabled={ctrl.isPending}>
          <PaperCopy.Field
            name="mailTo"
            label={t`Mail to`}
            keyboardType="email-address"
            testID="consent-paper-copy-mail-to"
          />
          <PaperCopy.Field
            name="homeAddress"
            label={t`Home Address`}
            testID="consent-paper-copy-home-address"
          />
          <PaperCopy.Field name="apt" label={t`Apt`} labelSuffix={optional} testID="consent-paper-copy-apt" />
          <PaperCopy.Field
            name="notes"
            label={t`Additional Notes`}
            labelSuffix={optional}
            placeholder={t`Attn: Alex Morgan`}
            testID="consent-paper-copy-notes"
          />
        </PaperCopy>
        <SheetButtons
          testID="consent-paper-copy-"
          submitLabel={t`Send a paper copy`}
          isPending={ctrl.isPending}
          canSubmit={ctrl.canSubmit}
          onSubmit={ctrl.handleSubmit}
          onCancel={ctrl.handleCancel}
        />
      </View>
    </ConsentSheet>
  );
}
