/*
 * Runs the signing step: it finds the id of the target form, collects a typed signature where the
 * form requires one, sends the consent and closes the flow. Failures to load turn the same button
 * into a retry, while failures to send leave the step open with a toast. Signing also refreshes
 * the user, as the backend may then refuse the name.
 */
import { useLingui } from "@lingui/react/macro";
import { router } from "expo-router";
import { useState } from "react";
import { FormName } from "#/src/api/compliance-rules";
import { useComplianceForms, useComplianceSignatures, useSignConsent } from "#/src/api/queries/compliance";
import { getUserFromCache, refetchUser, useGetUser } from "#/src/api/queries/user";
import { isPressInDoubt } from "#/src/design-system/stray-presses";
import { toast } from "#/src/design-system/toast";
import { getConsentStatement } from "../consent-statements";
import { getSignatureValidationError, normalizeSignature } from "../signature";
import { useCloseWhenSigned, useComplianceStep } from "./use-compliance-step";

/** Offers the user's name as the signature, until they type one. */
function useSignature(isOffered: boolean) {
  const name = useGetUser((user) => user.name).data;
  const [signature, setSignature] = useState(isOffered && name ? normalizeSignature(name) : "");
  const [isTouched, setTouched] = useState(false);
  const change = (text: string) => {
    setSignature(text);
    setTouched(true);
  };
  // The name can arrive after the first render, so it is filled in while rendering. `change` also
  // sets `isTouched`, which keeps this from running again and leaves a field empty once the user
  // has cleared it.
  if (isOffered && !isTouched && !signature && name) change(name);
  return [signature, change] as const;
}

export function useSignContentController() {
  const { t } = useLingui();
  const { targetForm, hasSignatures, isSigned, closeStack } = useComplianceStep();
  useCloseWhenSigned(isSigned);
  const requiresSignature = targetForm === FormName.IP_CTS;
  const forms = useComplianceForms();
  const formId = forms.data?.[targetForm ?? ""];
  // The first query whose initial load failed. If both failed, one press reloads this one and a
  // later press the other.
  const unread = [forms, useComplianceSignatures()].find(({ isLoadingError }) => isLoadingError);
  const { mutateAsync, isPending } = useSignConsent();
  const [signature, changeSignature] = useSignature(requiresSignature);
  const [submitError, setSubmitError] = useState<string>();
  const signatureName = normalizeSignature(signature);
  const canAnswer = formId !== undefined && hasSignatures && !isPending;

  const handleSubmitPress = async () => {
    // Without the forms or the signatures `canAnswer` is false too, so this press only loads again
    // and signs nothing.
    if (unread) void unread.refetch();
    if (!canAnswer) return;
    if (isSigned) return closeStack();
    const invalid = requiresSignature ? getSignatureValidationError(signature) : undefined;
    // Also clears the error of an earlier attempt when the signature is now valid.
    setSubmitError(invalid);
    if (invalid) return;

    const answer = requiresSignature
      ? { form_id: formId, signature_name: signatureName }
      : { accepted_at: new Date().toISOString(), form_id: formId };
    try {
      await mutateAsync({ body: { ...answer, withdrew: false } });
    } catch {
      toast.error(t`Something went wrong`);
      return;
    }
    // Has to finish before the name check below, which reads the user from the cache.
    if (requiresSignature) await refetchUser();
    closeStack();
    // The backend doesn't accept the user's name: asks for another one, even if the sheets were closed meanwhile.
    if (requiresSignature && getUserFromCache()?.is_name_valid === false) {
      router.navigate("/profile-name");
    }
  };

  return {
    title: t`Sign consent`,
    statement: targetForm && getConsentStatement(targetForm),
    targetForm,
    requiresSignature,
    signature,
    handleSignatureChange: (text: string) => {
      changeSignature(text);
      setSubmitError(undefined);
    },
    submitError,
    loadError: unread && t`Couldn't load the consent form.`,
    buttonLabel: unread ? t`Try again` : requiresSignature ? t`Sign` : t`I Agree`,
    canSubmit: unread || (canAnswer && !isSigned && !(requiresSignature && signatureName === "")),
    isPending,
    handleSubmitPress() {
      // Ignores the second press of a double press on the previous step's button.
      if (!isPressInDoubt()) void handleSubmitPress();
    },
    closeStack,
  };
}

export type SignContentController = ReturnType<typeof useSignContentController>;
