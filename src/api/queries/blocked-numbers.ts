import { useMutation, useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import {
  blockedNumberDeleteMutation,
  blockedNumberListOptions,
  blockedNumberListQueryKey,
  blockedNumberPostMutation,
  optimisticMutation,
} from "../options";
import type { BlockedNumbers } from "../types";
import { ENSURED, FROM_BACKEND, PERSISTED_WHILE_READ, type QueryReading } from "./reading";

/** The numbers that can't reach the user, as the keys of `blocked_numbers` in E.164. */
export function useGetBlockedNumbers(options?: QueryReading<BlockedNumbers>) {
  const client = useMavuClient();
  return useQuery({ ...blockedNumberListOptions({ client }), ...PERSISTED_WHILE_READ, ...options });
}

/** Sends changes one after another: a number that is blocked and soon unblocked ends up unblocked. */
const IN_ORDER = { scope: { id: "blockedNumbers" } };

export const blockNumberChange = (client: ApiClient) =>
  optimisticMutation(
    { ...blockedNumberPostMutation({ client }), ...IN_ORDER },
    {
      queryKey: blockedNumberListQueryKey({ client }),
      mutationKey: ["blockNumber"],
      updater: ({ blocked_numbers }: BlockedNumbers, { body }) => {
        for (const number of body.blocked_numbers ?? []) blocked_numbers[number] = {};
      },
    },
  );

export const useBlockNumber = () => useMutation(blockNumberChange(useMavuClient()));

export const unblockNumberChange = (client: ApiClient) =>
  optimisticMutation(
    { ...blockedNumberDeleteMutation({ client }), ...IN_ORDER },
    {
      queryKey: blockedNumberListQueryKey({ client }),
      mutationKey: ["unblockNumber"],
      updater: ({ blocked_numbers }: BlockedNumbers, { body }) => {
        for (const number of body.blocked_numbers ?? []) delete blocked_numbers[number];
      },
    },
  );

export const useUnblockNumber = () => useMutation(unblockNumberChange(useMavuClient()));

/** The cached list, fetched first when there is none. */
export const ensureBlockedNumbers = (): Promise<BlockedNumbers> =>
  getQueryClient().query({
    ...blockedNumberListOptions({ client: getClient() }),
    ...FROM_BACKEND,
    ...ENSURED,
  });
