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

/** Fetches the user at each mount and keeps the record in memory; never draws its caller again. */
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

/** Writes a change into a copy of the cached user as the backend will answer it. */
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

/** The sign-in service may tell that the account is gone while this phone still waits for the answer to its deletion. */
export function confirmDeletion(): void {
  isDeletionKnown = true;
}

export function useDeleteUser() {
  const { mutationFn: deleteAccount } = deleteAccountMutation({ client: useMavuClient() });
  return useMutation({
    mutationFn: (variables: Parameters<typeof deleteAccount>[0]) =>
      deleteAccount(variables).catch((error) => {
        // The request before got through, and its answer was lost.
        if (!tellsDeletedAccount(error) && !isDeletionKnown) throw error;
      }),
    onMutate() {
      isDeletionKnown = false;
    },
    ...ANSWERED_NOW,
    mutationKey: ["deleteAccount"],
    // Only what nobody has answered is asked again.
    retry: (failures, error) => !isApiError(error) && failures < 2,
  });
}

const userOptions = () => ({ ...getUserOptions({ client: getClient() }), ...FROM_BACKEND });

export const getUserFromCache = (): User | undefined => getQueryClient().getQueryData(userOptions().queryKey);

export const ensureUser = (): Promise<User> =>
  untilAnswered(() => getQueryClient().query({ ...userOptions(), ...ENSURED }));

/** The user as the backend tells it now; nothing cached survives a failure. */
export function ensureFreshUser(): Promise<User> {
  const queryClient = getQueryClient();
  const options = userOptions();
  // Ends a fetch on its way too; whoever waited for that is answered by this one.
  queryClient.removeQueries({ queryKey: options.queryKey });
  return queryClient.query({ ...options, ...REFETCHED }).catch((error) => {
    if (error instanceof CancelledError) return ensureUser();
    throw error;
  });
}

/** Settles when the fetch is over. A failure leaves the cached record and rejects only on request. */
export async function refetchUser({ throwOnError = false } = {}): Promise<void> {
  const queryClient = getQueryClient();
  const options = userOptions();
  await queryClient.cancelQueries({ queryKey: options.queryKey });
  await queryClient.query({ ...options, ...REFETCHED }).catch((error) => {
    if (throwOnError) throw error;
  });
}
