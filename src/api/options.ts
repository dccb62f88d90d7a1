import { infiniteQueryOptions, queryOptions } from "@tanstack/react-query";
import { askTwice } from "#/packages/core/ask-twice";
import type { CallOptions, NoInput, Operation } from "./operation";
import * as api from "./operations";
import { createInfiniteParams, createQueryKey, type OperationKey } from "./query-key";
import { maskSsn } from "./ssn";
import type { VoicemailsPage } from "./types";

export { optimisticMutation, useOptimisticMutation } from "./optimistic-mutation";
export { createInfiniteParams, createQueryKey } from "./query-key";

type ThrowingCall<Data> = (options: CallOptions<true>) => Promise<{ data: Data }>;

/** The options builder of a cached operation, and the builder of its key alone. */
function defineQuery<Data, Input = NoInput>(
  id: string,
  operation: Operation<Data, Input>,
  read: (data: Data) => Data = (data) => data,
) {
  const call = operation as unknown as ThrowingCall<Data>;
  const buildKey = (options: CallOptions & Input) => createQueryKey(id, options);
  const buildOptions = (options: CallOptions & Input) =>
    queryOptions({
      queryKey: buildKey(options),
      queryFn: async ({ queryKey: [params], signal }) =>
        read((await call({ ...options, ...(params as CallOptions), signal, throwOnError: true })).data),
    });
  return [buildOptions, buildKey] as const;
}

/** Asked twice because the user's first call and a resumed registration wait for the answer. */
const getUserSoon: typeof api.getUser = (...options) => askTwice(() => api.getUser(...options));

export const [getUserOptions, getUserQueryKey] = defineQuery("getUser", getUserSoon, maskSsn);
export const [getSettingsOptions, getSettingsQueryKey] = defineQuery("getSettings", api.getSettings);
export const [getVoicemailRecordingOptions, getVoicemailRecordingQueryKey] = defineQuery(
  "getVoicemailRecording",
  api.getVoicemailRecording,
);
export const [getVoicemailTranscriptionOptions, getVoicemailTranscriptionQueryKey] = defineQuery(
  "getVoicemailTranscription",
  api.getVoicemailTranscription,
);
export const [getVoicemailOptions, getVoicemailQueryKey] = defineQuery("getVoicemail", api.getVoicemail);
export const [devicesIsBlockedOptions, devicesIsBlockedQueryKey] = defineQuery(
  "devicesIsBlocked",
  api.devicesIsBlocked,
);
export const [getCallOptions, getCallQueryKey] = defineQuery("getCall", api.getCall);
export const [getRecentCallsOptions, getRecentCallsQueryKey] = defineQuery(
  "getRecentCalls",
  api.getRecentCalls,
);
export const [getAddressOptions, getAddressQueryKey] = defineQuery("getAddress", api.getAddress);
export const [blockedNumberListOptions, blockedNumberListQueryKey] = defineQuery(
  "blockedNumberList",
  api.blockedNumberList,
);
export const [getPortingRequestOptions, getPortingRequestQueryKey] = defineQuery(
  "getPortingRequest",
  api.getPortingRequest,
);
export const [getComplianceConsentsOptions, getComplianceConsentsQueryKey] = defineQuery(
  "getComplianceConsents",
  api.getComplianceConsents,
);
export const [getComplianceFormsOptions, getComplianceFormsQueryKey] = defineQuery(
  "getComplianceForms",
  api.getComplianceForms,
);

/** A page is named by its token, or by the whole parameters of its request. */
export type VoicemailsPageParam = string | { query: { next_page_token?: string } };

export const voicemailsListInfiniteQueryKey = (options: CallOptions) =>
  createQueryKey("voicemailsList", options, true);

export const voicemailsListInfiniteOptions = (options: CallOptions) =>
  infiniteQueryOptions({
    queryKey: voicemailsListInfiniteQueryKey(options),
    queryFn: async ({ queryKey, pageParam, signal }): Promise<VoicemailsPage> => {
      const page = typeof pageParam === "object" ? pageParam : { query: { next_page_token: pageParam } };
      const params = createInfiniteParams(queryKey as OperationKey, page) as CallOptions;
      const call = api.voicemailsList as unknown as ThrowingCall<VoicemailsPage>;
      return (await call({ ...options, ...params, signal, throwOnError: true })).data;
    },
    initialPageParam: { query: {} } as VoicemailsPageParam,
    getNextPageParam: (lastPage) => lastPage.next_page_token || undefined,
  });

/** The options builder of a changing operation; each call brings its own variables. */
function defineMutation<Data, Input = NoInput>(
  operation: Operation<Data, Input>,
  read: (data: Data) => Data = (data) => data,
) {
  const call = operation as unknown as ThrowingCall<Data>;
  return (options: CallOptions) => ({
    mutationFn: async (variables: Input): Promise<Data> =>
      read((await call({ ...options, ...(variables as CallOptions), throwOnError: true })).data),
  });
}

export const patchUserMutation = defineMutation(api.patchUser, maskSsn);
export const patchUserLocationMutation = defineMutation(api.patchUserLocation);
export const deleteAccountMutation = defineMutation(api.deleteAccount);
export const patchSettingsMutation = defineMutation(api.patchSettings);
export const deleteVoicemailsMutation = defineMutation(api.deleteVoicemails);
export const patchVoicemailMutation = defineMutation(api.patchVoicemail);
export const voicemailsDetailDeleteMutation = defineMutation(api.voicemailsDetailDelete);
export const upsertDeviceMutation = defineMutation(api.upsertDevice);
export const patchDeviceMutation = defineMutation(api.patchDevice);
export const numberAcquireMutation = defineMutation(api.numberAcquire);
export const postConnectedCallMutation = defineMutation(api.postConnectedCall);
export const patchCallMutation = defineMutation(api.patchCall);
export const addParticipantToActiveCallMutation = defineMutation(api.addParticipantToActiveCall);
export const softDeleteUserCallsMutation = defineMutation(api.softDeleteUserCalls);
export const verifyCallForwardingMutation = defineMutation(api.verifyCallForwarding);
export const addUserToWaitListMutation = defineMutation(api.addUserToWaitList);
export const emergencyAddressUpsertMutation = defineMutation(api.emergencyAddressUpsert);
export const blockedNumberDeleteMutation = defineMutation(api.blockedNumberDelete);
export const blockedNumberPostMutation = defineMutation(api.blockedNumberPost);
export const submitComplianceConsentMutation = defineMutation(api.submitComplianceConsent);
export const submitPortingRequestMutation = defineMutation(api.submitPortingRequest);
export const complianceConsentEmailCopyMutation = defineMutation(api.complianceConsentEmailCopy);
export const complianceConsentPaperCopyMutation = defineMutation(api.complianceConsentPaperCopy);
export const patchDeviceMobileCarrierMutation = defineMutation(api.patchDeviceMobileCarrier);
export const patchUserMobileCarrierMutation = defineMutation(api.patchUserMobileCarrier);
