import { useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import { useMavuClient } from "../client-provider";
import {
  blockedNumberDeleteMutation,
  blockedNumberListOptions,
  blockedNumberListQueryKey,
  blockedNumberPostMutation,
  useOptimisticMutation,
} from "../options";
import type { BlockedNumbers } from "../types";
import { ENSURED, type QueryReading } from "./reading";

/** The numbers that can't reach the user, as the keys of `blocked_numbers` in E.164. */
export function useGetBlockedNumbers(options?: QueryReading<BlockedNumbers>) {
  const client = useMavuClient();
  return useQuery({ ...blockedNumberListOptions({ client }), ...options });
}

export function useBlockNumber() {
  const client = useMavuClient();
  return useOptimisticMutation(blockedNumberPostMutation({ client }), {
    queryKey: blockedNumberListQueryKey({ client }),
    mutationKey: ["blockNumber"],
    updater: ({ blocked_numbers }: BlockedNumbers, { body }) => {
      for (const number of body.blocked_numbers ?? []) blocked_numbers[number] = {};
    },
  });
}

export function useUnblockNumber() {
  const client = useMavuClient();
  return useOptimisticMutation(blockedNumberDeleteMutation({ client }), {
    queryKey: blockedNumberListQueryKey({ client }),
    mutationKey: ["unblockNumber"],
    updater: ({ blocked_numbers }: BlockedNumbers, { body }) => {
      for (const number of body.blocked_numbers ?? []) delete blocked_numbers[number];
    },
  });
}

/** The cached list, fetched first when there is none. */
export const ensureBlockedNumbers = (): Promise<BlockedNumbers> =>
  getQueryClient().query({ ...blockedNumberListOptions({ client: getClient() }), ...ENSURED });
