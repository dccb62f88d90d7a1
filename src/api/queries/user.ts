import { CancelledError, useMutation, useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import { ANSWERED_NOW } from "../changes";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import { isApiError, tellsDeletedAccount } from "../errors";
import {
  deleteAccountMutation,
  getUserOptions,
  getUserQueryKey,
  optimisticMutation,
  patchUserMutation,
} from "../options";
import type { PatchUserBody, User } from "../types";
import {
  ENSURED,
  FROM_BACKEND,
  PERSISTED_WHILE_READ,
  type QueryReading,
  REFETCHED,
  untilAnswered,
} from "./reading";

export const FALLBACK_COUNTRY_CODE = "US";

/** The signed-in user, reduced to what the caller needs; no data before the first answer. */
export function useGetUser<Selected>(
  select: (user: User) => Selected,
  options?: QueryReading<User, Selected>,
) {
  const client = useMavuClient();
  return useQuery({ ...getUserOptions({ client }), ...PERSISTED_WHILE_READ, select, ...options });
}

/** Fetches the user at each mount and keeps the record in memory; never re-renders its caller. */
export function useMountUserQuery(options?: QueryReading<User>): void {
  const client = useMavuClient();
  useQuery({
    ...getUserOptions({ client }),
    ...PERSISTED_WHILE_READ,
    refetchOnMount: "always",
    notifyOnChangeProps: [],
    ...options,
  });
}

export const useGetUserServiceType = (options?: QueryReading<User, User["service_type"]>) =>
  useGetUser((user) => user.service_type, options);

export const useUserCountryCode = (): string =>
  useGetUser((user) => user.country_code).data || FALLBACK_COUNTRY_CODE;

/** Applies a change to a copy of the cached user, with the same effects as in the backend. */
export function applyUserChange(user: User, { ssn: _kept, ...fields }: PatchUserBody): void {
  if (fields.email !== undefined && fields.email !== user.email) user.is_email_valid = false;
  if (fields.name !== undefined) user.is_name_valid = true;
  Object.assign(user, fields);
}

export const updateUserChange = (client: ApiClient) =>
  optimisticMutation(
    { ...patchUserMutation({ client }), scope: { id: "patchUser" } },
    {
      queryKey: getUserQueryKey({ client }),
      mutationKey: ["patchUser"],
      updater: (user: User, { body }) => applyUserChange(user, body),
    },
  );

export const useUpdateUser = () => useMutation({ ...updateUserChange(useMavuClient()), ...ANSWERED_NOW });

let isDeletionKnown = false;

/** For when the sign-in service reports the account as deleted before the answer to the deletion has arrived. */
export function confirmDeletion(): void {
  isDeletionKnown = true;
}

export function useDeleteUser() {
  const { mutationFn: deleteAccount } = deleteAccountMutation({ client: useMavuClient() });
  return useMutation({
    mutationFn: (variables: Parameters<typeof deleteAccount>[0]) =>
      deleteAccount(variables).catch((error) => {
        // An earlier attempt has deleted the account, but its answer was lost.
        if (!tellsDeletedAccount(error) && !isDeletionKnown) throw error;
      }),
    onMutate() {
      isDeletionKnown = false;
    },
    ...ANSWERED_NOW,
    mutationKey: ["deleteAccount"],
    // Only a request without an answer is repeated.
    retry: (failures, error) => !isApiError(error) && failures < 2,
  });
}

const userOptions = () => ({ ...getUserOptions({ client: getClient() }), ...FROM_BACKEND });

export const getUserFromCache = (): User | undefined => getQueryClient().getQueryData(userOptions().queryKey);

export const ensureUser = (): Promise<User> =>
  untilAnswered(() => getQueryClient().query({ ...userOptions(), ...ENSURED }));

/** Fetches the user anew. The cached record is removed first, so a failure leaves none. */
export function ensureFreshUser(): Promise<User> {
  const queryClient = getQueryClient();
  const options = userOptions();
  // Also cancels a fetch that is still running. Those who wait for it get this one's answer, by `untilAnswered`.
  queryClient.removeQueries({ queryKey: options.queryKey });
  return queryClient.query({ ...options, ...REFETCHED }).catch((error) => {
    if (error instanceof CancelledError) return ensureUser();
    throw error;
  });
}

/** Fetches the user anew. A failure leaves the cached record as it is, and rejects only with `throwOnError`. */
export async function refetchUser({ throwOnError = false } = {}): Promise<void> {
  const queryClient = getQueryClient();
  const options = userOptions();
  await queryClient.cancelQueries({ queryKey: options.queryKey });
  await queryClient.query({ ...options, ...REFETCHED }).catch((error) => {
    if (throwOnError) throw error;
  });
}
