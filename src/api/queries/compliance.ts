import { type QueryClient, queryOptions, useMutation, useQuery, useQueryClient } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import { ANSWERED_NOW } from "../changes";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import {
  type ComplianceFormIds,
  type ComplianceSignatureMap,
  type ConsentFormName,
  getFirstUnsignedConsent,
  getUnsignedRequiredConsent,
  getUnsignedRequiredConsentForService,
  transformConsentsToSignatures,
  transformFormsToFormIds,
} from "../compliance-rules";
import { getComplianceConsents } from "../operations";
import {
  complianceConsentEmailCopyMutation,
  complianceConsentPaperCopyMutation,
  getComplianceConsentsOptions,
  getComplianceConsentsQueryKey,
  getComplianceFormsOptions,
  getPortingRequestOptions,
  getPortingRequestQueryKey,
  getUserOptions,
  submitComplianceConsentMutation,
  submitPortingRequestMutation,
} from "../options";
import type { ComplianceConsents, ComplianceForms, FormId, PortingRequest } from "../types";
import { ENSURED, PERSISTED, type QueryReading, untilAnswered } from "./reading";
import { ensureUser, refetchUser, useGetUser } from "./user";

export * from "../compliance-rules";

type Enabling = { enabled?: boolean };

const toFormIds = ({ forms }: ComplianceForms): ComplianceFormIds => transformFormsToFormIds(forms);

const toSignatures = (
  answer: ComplianceConsents,
  formIds: ComplianceFormIds | undefined,
): ComplianceSignatureMap =>
  formIds && answer.consents?.length ? transformConsentsToSignatures(answer.consents, formIds) : {};

/** Consents are read anew whenever the list of forms changes. */
const watchedConsentsOptions = (client: ApiClient, formIds: ComplianceFormIds | undefined) =>
  queryOptions({
    queryKey: [
      ...getComplianceConsentsQueryKey({ client }),
      ...(formIds ? [JSON.stringify(formIds)] : []),
    ] as const,
    queryFn: async ({ signal }) => (await getComplianceConsents({ client, signal, throwOnError: true })).data,
  });

/** The ids of the forms by their names. */
export function useComplianceForms(options?: QueryReading<ComplianceForms, ComplianceFormIds>) {
  const client = useMavuClient();
  return useQuery({ ...getComplianceFormsOptions({ client }), ...PERSISTED, select: toFormIds, ...options });
}

/** The id under which a form is signed, or a `retry` once the list of forms couldn't be read. */
export function useComplianceFormId(name: string) {
  const { data: formIds, isLoadingError, refetch } = useComplianceForms();
  return { formId: formIds?.[name], retry: isLoadingError ? () => void refetch() : undefined };
}

/** The signed forms by their names. */
export function useComplianceSignatures({ enabled = true }: Enabling = {}) {
  const client = useMavuClient();
  const { data: formIds } = useComplianceForms({ enabled });
  return useQuery({
    ...watchedConsentsOptions(client, formIds),
    ...PERSISTED,
    enabled: enabled && formIds !== undefined,
    select: (answer) => toSignatures(answer, formIds),
  });
}

export function usePortingRequest(options?: QueryReading<PortingRequest>) {
  const client = useMavuClient();
  return useQuery({ ...getPortingRequestOptions({ client }), ...options });
}

/** Reads both cached lists of consents again: the one that screens watch, and the one for code outside them. */
export function refreshConsents(queryClient: QueryClient, client: ApiClient): Promise<void> {
  const queryKey = getComplianceConsentsQueryKey({ client });
  void queryClient.invalidateQueries({ queryKey, refetchType: "none" });
  return queryClient.refetchQueries({
    queryKey,
    // A list restored from storage for former forms has no function that could fetch it.
    predicate: (query) => query.isActive() || query.options.queryFn !== undefined,
  });
}

/** Signs a form or changes its signature; succeeds once the new signature can be read. */
export function useSignConsent() {
  const client = useMavuClient();
  const queryClient = useQueryClient();
  return useMutation({
    ...submitComplianceConsentMutation({ client }),
    ...ANSWERED_NOW,
    mutationKey: ["compliance", "signConsent"],
    onSuccess: () => refreshConsents(queryClient, client),
    // The backend may have stored the signature although its answer was lost.
    onError: () => void refreshConsents(queryClient, client),
  });
}

/** Makes the form count as unsigned, and calls need it, at once: the backend may not be there to be asked again. */
function forgetConsent(queryClient: QueryClient, client: ApiClient, formId: FormId): void {
  queryClient.setQueriesData<ComplianceConsents>(
    { queryKey: getComplianceConsentsQueryKey({ client }) },
    (answer) =>
      answer && { ...answer, consents: answer.consents?.filter(({ form_id }) => form_id !== formId) },
  );
  const forms = queryClient.getQueryData(getComplianceFormsOptions({ client }).queryKey)?.forms ?? [];
  const names = forms.filter(({ id }) => id === formId).map(({ name }) => name);
  queryClient.setQueryData(
    getUserOptions({ client }).queryKey,
    (user) => user && { ...user, required_consents: [...(user.required_consents ?? []), ...names] },
  );
}

/** They are called even if the screen that withdrew the consent is closed by then. */
interface WithdrawCallbacks {
  onSuccess?: () => void;
  onError?: () => void;
}

export function useWithdrawConsent() {
  const client = useMavuClient();
  const queryClient = useQueryClient();
  const { data: formIds } = useComplianceForms();
  const { data: signatures } = useComplianceSignatures();
  const mutation = useMutation({
    ...submitComplianceConsentMutation({ client }),
    ...ANSWERED_NOW,
    mutationKey: ["compliance", "withdrawConsent"],
    onSuccess: (_answer, { body }) => forgetConsent(queryClient, client, body.form_id),
    onSettled() {
      void refreshConsents(queryClient, client);
      void refetchUser();
    },
  });

  return {
    mutation,
    canWithdraw: (formName: string): boolean => formName !== "" && formIds?.[formName] !== undefined,
    withdraw: (formName: string, callbacks?: WithdrawCallbacks): void => {
      const formId = formIds?.[formName];
      if (formId === undefined) {
        console.warn("[compliance] withdraw bailed — missing cached data", { formName, hasFormId: false });
        return;
      }
      const signatureName = signatures?.[formName]?.signatureName;
      const body = {
        form_id: formId,
        ...(signatureName && { signature_name: signatureName }),
        withdrew: true,
      };
      mutation.mutateAsync({ body }).then(
        () => callbacks?.onSuccess?.(),
        () => callbacks?.onError?.(),
      );
    },
  };
}

export function useSubmitPortingRequest() {
  const client = useMavuClient();
  const queryClient = useQueryClient();
  return useMutation({
    ...submitPortingRequestMutation({ client }),
    ...ANSWERED_NOW,
    mutationKey: ["compliance", "submitPortingRequest"],
    onSettled: () => void queryClient.invalidateQueries({ queryKey: getPortingRequestQueryKey({ client }) }),
  });
}

export function useSubmitConsentEmailCopy() {
  const client = useMavuClient();
  return useMutation({
    ...complianceConsentEmailCopyMutation({ client }),
    ...ANSWERED_NOW,
    mutationKey: ["compliance", "consentEmailCopy"],
    meta: { silent: true },
  });
}

export function useSubmitConsentPaperCopy() {
  const client = useMavuClient();
  return useMutation({
    ...complianceConsentPaperCopyMutation({ client }),
    ...ANSWERED_NOW,
    mutationKey: ["compliance", "consentPaperCopy"],
    meta: { silent: true },
  });
}

/** The consent that the user's service requires and that isn't signed yet, or null. */
export function useUnsignedRequiredConsentForService(options?: Enabling): {
  data: ConsentFormName | null;
  isLoading: boolean;
} {
  const { data: signatures, isPending } = useComplianceSignatures(options);
  const { data: user } = useGetUser(
    ({ required_consents = [], service_type, country_code, settings }) => ({
      requiredConsents: required_consents,
      serviceType: service_type,
      countryCode: country_code,
      identity: settings.identity,
    }),
    options,
  );
  if (!user) return { data: null, isLoading: true };
  // Asked as if nothing were signed: where the rules require no consent, the signatures needn't be awaited.
  const required = getUnsignedRequiredConsentForService({ ...user, signatures: {} });
  if (!required) return { data: null, isLoading: false };
  if (!signatures) return { data: null, isLoading: true };
  return { data: getUnsignedRequiredConsentForService({ ...user, signatures }), isLoading: isPending };
}

/** The signed forms; fetched first where the cache has none. */
export async function ensureComplianceSignatures(): Promise<ComplianceSignatureMap> {
  const client = getClient();
  const queryClient = getQueryClient();
  const forms = await untilAnswered(() =>
    queryClient.query({ ...getComplianceFormsOptions({ client }), ...PERSISTED, ...ENSURED }),
  );
  const consents = await untilAnswered(() =>
    queryClient.query({ ...getComplianceConsentsOptions({ client }), ...ENSURED }),
  );
  return toSignatures(consents, toFormIds(forms));
}

/** The signed forms as the screens know them, or nothing when they have not been read yet. */
export function getComplianceSignaturesFromCache(): ComplianceSignatureMap | undefined {
  const client = getClient();
  const queryClient = getQueryClient();
  const forms = queryClient.getQueryData(getComplianceFormsOptions({ client }).queryKey);
  if (!forms) return undefined;
  const formIds = toFormIds(forms);
  const consents = queryClient.getQueryData(watchedConsentsOptions(client, formIds).queryKey);
  return consents && toSignatures(consents, formIds);
}

async function readRequirements() {
  const [user, signatures] = await Promise.all([ensureUser(), ensureComplianceSignatures()]);
  return { required: user.required_consents ?? [], signatures };
}

export async function ensureFirstUnsignedConsent(): Promise<ConsentFormName | null> {
  const { required, signatures } = await readRequirements();
  return getFirstUnsignedConsent(required, signatures);
}

export async function ensureUnsignedRequiredConsent<Name extends string>(
  formName: Name,
): Promise<Name | null> {
  const { required, signatures } = await readRequirements();
  return getUnsignedRequiredConsent(required, signatures, formName);
}
