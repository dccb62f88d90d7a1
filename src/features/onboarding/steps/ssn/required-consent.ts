import { type ConsentFormName, FormName } from "#/src/api/compliance-rules";
import type { CommunicationPreference, ConsentRoute } from "../../machine/types";

export function getConsentFormNameForCommunicationPreference(
  preference: CommunicationPreference | null,
): ConsentFormName | null {
  if (preference === "speaking") return FormName.IP_CTS;
  return preference === "typing" ? FormName.IP_RELAY : null;
}

export function mapRequiredConsentRoute(formName: string | null): ConsentRoute | null {
  if (formName === FormName.IP_CTS) return "ip-cts";
  return formName === FormName.IP_RELAY ? "ip-relay" : null;
}
