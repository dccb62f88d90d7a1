import { useLocalSearchParams } from "expo-router";
import { useComplianceForms } from "#/src/api/queries/compliance";
import { resolveComplianceTargetForm } from "../navigation";

/** The consent that a sheet was opened for, with the id by which the backend knows its form. */
export function useFormOfSheet() {
  const form = resolveComplianceTargetForm(useLocalSearchParams().form);
  const { data: formIds, isLoading } = useComplianceForms();
  return { form, formId: form && formIds?.[form], isLoading };
}
