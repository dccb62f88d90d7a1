import { useLocalSearchParams, useNavigation } from "expo-router";
import { useEffect } from "react";
import { useComplianceSignatures } from "#/src/api/queries/compliance";
import { closeComplianceStack, resolveComplianceTargetForm, useComplianceNavigation } from "../navigation";
import { isTargetConsentSigned } from "../service-type";
import { useLeaveWhenLost } from "../use-leave-when-lost";

/** What every step knows: the form that the flow works towards, and whether it is signed. */
export function useComplianceStep() {
  const targetForm = resolveComplianceTargetForm(useLocalSearchParams().targetForm);
  const { data: signatures } = useComplianceSignatures();
  const navigation = useNavigation();
  useLeaveWhenLost(!targetForm, () => closeComplianceStack(navigation));

  return {
    ...useComplianceNavigation(),
    targetForm,
    hasSignatures: signatures !== undefined,
    isSigned: isTargetConsentSigned(signatures, targetForm),
  };
}

/** Closes the flow once the form is signed, here or on another phone. */
export function useCloseWhenSigned(isSigned: boolean): void {
  const navigation = useNavigation();
  useEffect(() => {
    if (isSigned) closeComplianceStack(navigation);
  }, [isSigned, navigation]);
}
