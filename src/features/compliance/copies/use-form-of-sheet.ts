import { useLocalSearchParams } from "expo-router";
import { useComplianceForms } from "#/src/api/queries/compliance";
import { resolveComplianceTargetForm } from "../navigation";

/** The name and the backend's id of the form that a sheet was opened for. */
export function useFormOfSheet() {
  const form = resolveComplianceTargetForm(useLocalSearchParams().form);
  const { data: formIds, isLoading } = useComplianceForms();
  return { form, formId: form && formIds?.[form], isLoading };
}
