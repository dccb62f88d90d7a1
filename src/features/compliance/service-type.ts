import {
  type ComplianceSignatureMap,
  type ConsentFormName,
  FormName,
  isConsentFormName,
} from "#/src/api/compliance-rules";
import { CommunicationPreference } from "#/src/api/enums";

/** The form to sign for a user who speaks on calls, or for one who types. */
export const getChangeServiceTargetForm = (preference?: string | null): ConsentFormName =>
  preference === CommunicationPreference.SPEAKING ? FormName.IP_CTS : FormName.IP_RELAY;

export const getCommunicationPreferenceForTarget = (form?: string | null): CommunicationPreference =>
  form === FormName.IP_CTS ? CommunicationPreference.SPEAKING : CommunicationPreference.TYPING;

export const isChangeServiceTypeTargetForm = (value: unknown): value is ConsentFormName =>
  typeof value === "string" && isConsentFormName(value);

export const isTargetConsentSigned = (signatures?: ComplianceSignatureMap, form?: string | null): boolean =>
  Boolean(form) && signatures?.[form as string]?.signed === true;

interface ServiceTypeLabels {
  currentService: ConsentFormName;
  targetService: ConsentFormName;
}

/** The official names of the services, which are not translated. */
export const getServiceTypeLabels = (targetForm?: string | null): ServiceTypeLabels =>
  targetForm === FormName.IP_CTS
    ? { currentService: FormName.IP_RELAY, targetService: FormName.IP_CTS }
    : { currentService: FormName.IP_CTS, targetService: FormName.IP_RELAY };
