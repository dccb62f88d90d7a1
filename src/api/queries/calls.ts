import { useMutation, useQuery, useQueryClient } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import { deleteAllAtOnce, type MayMeanAll } from "../changes";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import {
  getCallOptions,
  getRecentCallsOptions,
  getRecentCallsQueryKey,
  optimisticMutation,
  patchCallMutation,
  softDeleteUserCallsMutation,
  verifyCallForwardingMutation,
} from "../options";
import type { DeleteCallsBody, RecentCall, RecentCallGroup } from "../types";
import { ENSURED, FROM_BACKEND, PERSISTED_WHILE_READ, type QueryReading, REFETCHED } from "./reading";

/** The call history in groups, in the backend's order; fetched whenever a screen shows it. */
export function useRecentCalls(options?: QueryReading<RecentCallGroup[]>) {
  const client = useMavuClient();
  return useQuery({
    ...getRecentCallsOptions({ client }),
    ...PERSISTED_WHILE_READ,
    refetchOnMount: "always",
    refetchOnWindowFocus: "always",
    ...options,
  });
}

export function useGetCall(id: string, enabled = true) {
  const client = useMavuClient();
  return useQuery({ ...getCallOptions({ client, path: { id } }), enabled });
}

export function userCallsDeletion(client: ApiClient) {
  const { mutationFn: deleteCalls } = softDeleteUserCallsMutation({ client });
  return {
    mutationKey: ["softDeleteUserCalls"],
    mutationFn: ({ body, isAll }: { body: DeleteCallsBody } & MayMeanAll) =>
      isAll ? deleteAllAtOnce(deleteCalls) : deleteCalls({ body }),
  };
}

export function useSoftDeleteUserCalls() {
  const client = useMavuClient();
  const queryClient = useQueryClient();
  return useMutation({
    ...userCallsDeletion(client),
    onSuccess: () => void queryClient.invalidateQueries({ queryKey: getRecentCallsQueryKey({ client }) }),
  });
}

/** For a deletion that is sent after a restart: no screen hides the calls by then, so they leave the cached history. */
export const deleteUserCallsChange = (client: ApiClient) =>
  optimisticMutation(userCallsDeletion(client), {
    queryKey: getRecentCallsQueryKey({ client }),
    mutationKey: ["softDeleteUserCalls"],
    updater: (groups: RecentCallGroup[], { body }) => {
      const isKept = ({ call_sid }: RecentCall) => !body.call_sids.includes(call_sid);
      for (const group of groups) group.calls = group.calls.filter(isKept);
      groups.splice(0, groups.length, ...groups.filter(({ calls }) => calls.length > 0));
    },
  });

export const patchCallChange = (client: ApiClient) => ({
  ...patchCallMutation({ client }),
  mutationKey: ["patchCall"],
  retry: 5,
});

export const usePatchCall = () => useMutation(patchCallChange(useMavuClient()));

/** Has the backend test call forwarding; afterwards the settings tell the result. */
export function useVerifyCallForwarding() {
  const client = useMavuClient();
  return useMutation({
    ...verifyCallForwardingMutation({ client }),
    mutationKey: ["verifyCallForwarding"],
    networkMode: "always",
    retry: false,
    meta: { silent: true },
  });
}

const recentCallsOptions = () => ({ ...getRecentCallsOptions({ client: getClient() }), ...FROM_BACKEND });

export const ensureRecentCalls = (): Promise<RecentCallGroup[]> =>
  getQueryClient().query({ ...recentCallsOptions(), ...ENSURED });

/** Rejects when the fetch fails. */
export async function refetchRecentCalls(): Promise<void> {
  const queryClient = getQueryClient();
  const options = recentCallsOptions();
  await queryClient.cancelQueries({ queryKey: options.queryKey });
  await queryClient.query({ ...options, ...REFETCHED });
}

/** Writes the length measured on the device into the cached history, in seconds. */
export function patchCallDurationInCache(callSid: string, duration: number): void {
  getQueryClient().setQueryData(recentCallsOptions().queryKey, (cached) => {
    if (!cached) return undefined;
    const groups = structuredClone(cached);
    const call = groups.flatMap((group) => group.calls).find(({ call_sid }) => call_sid === callSid);
    if (!call) return groups;
    call.duration = duration;
    const wasUnanswered = call.accepted_duration !== undefined && (call.accepted_duration ?? 0) <= 0;
    if (duration > 0 && wasUnanswered) call.accepted_duration = duration;
    return groups;
  });
}
