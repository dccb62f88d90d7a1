/*
 * Supplies the consent screen with its form, signature, title and menu handlers, and closes the
 * screen when it has lost its subject. The form comes from the route's parameters, and the
 * signature is looked up by that form.
 */
import { useLingui } from "@lingui/react/macro";
import { useIsFocused, useLocalSearchParams, useRouter } from "expo-router";
import { useEffect, useEffectEvent, useRef } from "react";
import { FormName } from "#/src/api/compliance-rules";
import { useComplianceSignatures } from "#/src/api/queries/compliance";
import { resolveComplianceTargetForm } from "../navigation";
import { useLeaveWhenLost } from "../use-leave-when-lost";
import { getConsentScreenTitle } from "./consent-text";

/** Goes back to the list of consents, even if a link has opened this screen without it. */
export function useLeaveToPrivacy(): () => void {
  const router = useRouter();
  return () => (router.canGoBack() ? router.back() : router.replace("/settings/privacy"));
}

/** Closes the screen once its consent has been withdrawn. */
function useLeaveWhenWithdrawn(isSigned: boolean | undefined, leave: () => void): void {
  const isFocused = useIsFocused();
  // Starts as false, so a consent that was unsigned from the beginning doesn't close the screen.
  // Only a change from signed to unsigned does.
  const wasSigned = useRef(false);
  const leaveNow = useEffectEvent(leave);
  useEffect(() => {
    // While another screen has the focus, the ref keeps its old value. A withdrawal made there is
    // therefore noticed once the focus returns, and `leaveNow` then acts on this screen.
    if (!isFocused || isSigned === undefined) return;
    if (wasSigned.current && !isSigned) leaveNow();
    wasSigned.current = isSigned;
  }, [isFocused, isSigned]);
}

export function useConsentController() {
  const { t } = useLingui();
  const router = useRouter();
  const form = resolveComplianceTargetForm(useLocalSearchParams().form);
  const { data: signatures } = useComplianceSignatures();
  const leave = useLeaveToPrivacy();
  useLeaveWhenLost(!form, leave);
  const signature = form && signatures?.[form];
  // Stays undefined while the signatures load, so that loading isn't taken for a withdrawal.
  useLeaveWhenWithdrawn(signatures && signature !== undefined, leave);

  const open = (sheet: "email-copy" | "paper-copy" | "signature" | "withdrawal") => () => {
    if (form) router.navigate({ pathname: `/consent/${sheet}`, params: { form } });
  };
  return {
    form,
    signature,
    title: form ? t(getConsentScreenTitle(form)) : "",
    showEditSignature: form === FormName.IP_CTS,
    handleRequestEmailCopy: open("email-copy"),
    handleOrderPaperCopy: open("paper-copy"),
    handleEditSignature: open("signature"),
    handleWithdrawConsent: open("withdrawal"),
  };
}
