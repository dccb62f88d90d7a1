import { useMutation, useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "#/src/api/app-client";
import { useMavuClient } from "#/src/api/client-provider";
import { isApiError } from "#/src/api/errors";
import {
  devicesIsBlockedOptions,
  devicesIsBlockedQueryKey,
  patchDeviceMutation,
  upsertDeviceMutation,
} from "#/src/api/options";
import { createRetryDelay } from "#/src/api/retry";
import { getAppVersion, getBuildNumber, getUniqueId } from "#/src/platform/device-info/facts";
import type { DeviceSyncSource } from "./sync";

let runSync: ((source: DeviceSyncSource) => void) | undefined;

/** Whoever runs the sync registers here, so that others ask for one without knowing it. */
export function setDeviceSyncRef(run: (source: DeviceSyncSource) => void): void {
  runSync = run;
}

export function requestDeviceSync(reason: DeviceSyncSource): void {
  runSync?.(reason);
}

export function useUpsertDevice() {
  return useMutation({
    ...upsertDeviceMutation({ client: useMavuClient() }),
    mutationKey: ["upsertDevice"],
    meta: { silent: true },
    retry: 10,
    retryDelay: createRetryDelay(1000, 300_000),
  });
}

/** Tells the backend that nobody is signed in here; `signal` ends the attempts. */
export function signOutDevice(id: string, signal?: AbortSignal): Promise<unknown> {
  const { mutationFn } = patchDeviceMutation({ client: getClient() });
  const queryClient = getQueryClient();
  return queryClient
    .getMutationCache()
    .build(queryClient, {
      mutationKey: ["signOutDevice"],
      meta: { silent: true },
      mutationFn: (variables: Parameters<typeof mutationFn>[0]) => {
        // A later attempt would carry the next user's token, and sign that user's device out.
        if (signal?.aborted) throw new Error("the device sign-out was given up");
        return mutationFn({ ...variables, ...(signal && { signal }) });
      },
      retry: (failureCount, error) =>
        !signal?.aborted && failureCount < 3 && !(isApiError(error) && error.status === 401),
      retryDelay: createRetryDelay(1000, 10_000),
    })
    .execute({ path: { id }, body: { sign_out: true } });
}

export function useIsDeviceBlocked(id: string, buildNumber: number, buildVersion: string) {
  return useQuery(
    devicesIsBlockedOptions({
      client: useMavuClient(),
      path: { id },
      query: { build_number: buildNumber, build_version: buildVersion },
    }),
  );
}

/** What the blocked query of this phone is asked with. */
export const readDeviceIdentity = () => ({
  id: getUniqueId(),
  buildNumber: Number.parseInt(getBuildNumber(), 10),
  buildVersion: getAppVersion(),
});

export function refetchCurrentDeviceBlocked(): Promise<void> {
  const { id, buildNumber, buildVersion } = readDeviceIdentity();
  const queryKey = devicesIsBlockedQueryKey({
    client: getClient(),
    path: { id },
    query: { build_number: buildNumber, build_version: buildVersion },
  });
  return getQueryClient().refetchQueries({ queryKey });
}
