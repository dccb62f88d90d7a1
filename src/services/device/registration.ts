import { useMutation, useQuery } from "@tanstack/react-query";
import { wait } from "#/packages/core/wait";
import { getClient, getQueryClient } from "#/src/api/app-client";
import { useMavuClient } from "#/src/api/client-provider";
import { isApiError } from "#/src/api/errors";
import { getJwt } from "#/src/api/jwt-cache";
import { patchDevice } from "#/src/api/operations";
import { devicesIsBlockedOptions, devicesIsBlockedQueryKey, upsertDeviceMutation } from "#/src/api/options";
import { createRetryDelay } from "#/src/api/retry";
import { getAppVersion, getBuildNumber, getUniqueId } from "#/src/platform/device-info/facts";
import { readSessionToken } from "#/src/services/auth/storage";
import type { DeviceSyncSource } from "./sync";

const SIGN_OUT_RETRIES = 3;
const signOutRetryDelay = createRetryDelay(1000, 10_000);

let runSync: ((source: DeviceSyncSource) => void) | undefined;

/** Sets the function that runs a sync, so that other modules can request one without importing it. */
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

/**
 * Tells the backend that nobody is signed in here, in up to four tries. They may outlast the sign-out, so they carry
 * the leaving user's token, and end when somebody signs in: the phone is theirs then.
 */
export async function signOutDevice(id: string): Promise<unknown> {
  const token = await getJwt();
  const headers = { Authorization: token && `Bearer ${token}` };
  const leavingSession = readSessionToken();
  const isTakenOver = () => ![null, leavingSession].includes(readSessionToken());
  const request = {
    client: getClient(),
    path: { id },
    body: { sign_out: true },
    headers,
    security: [],
  } as const;

  for (let failures = 0; ; failures++) {
    try {
      return (await patchDevice({ ...request, throwOnError: true })).data;
    } catch (error) {
      if (failures === SIGN_OUT_RETRIES || (isApiError(error) && error.status === 401)) throw error;
      await wait(signOutRetryDelay(failures));
      if (isTakenOver()) throw error;
    }
  }
}

export function useIsDeviceBlocked(id: string, buildNumber: number, buildVersion: string) {
  return useQuery({
    ...devicesIsBlockedOptions({
      client: useMavuClient(),
      path: { id },
      query: { build_number: buildNumber, build_version: buildVersion },
    }),
    meta: { outlivesSignOut: true },
  });
}

/** What the backend needs to tell whether this phone is blocked. */
export const readDeviceIdentity = () => ({
  id: getUniqueId(),
  buildNumber: Number.parseInt(getBuildNumber(), 10),
  buildVersion: getAppVersion(),
});

/** Rejects when the backend can't be asked. */
export function refetchCurrentDeviceBlocked(): Promise<void> {
  const { id, buildNumber, buildVersion } = readDeviceIdentity();
  const queryKey = devicesIsBlockedQueryKey({
    client: getClient(),
    path: { id },
    query: { build_number: buildNumber, build_version: buildVersion },
  });
  return getQueryClient().refetchQueries({ queryKey }, { throwOnError: true });
}
