import type { QueryClient } from "@tanstack/react-query";
import { envConfig } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { afterCalls } from "#/src/foundation/on-call";
import { signOut } from "#/src/foundation/sign-out";
import { type ApiClient, createMavuClient } from "./client";
import { attachDeviceHeaders, getDeviceHeaders } from "./device-headers";
import { handleGlobalError } from "./global-error-policy";
import { httpFetch } from "./http-fetch";
import { clearJwtCache, getJwt } from "./jwt-cache";

export { getDeviceHeaders } from "./device-headers";

let deletedAccountHandler: typeof signOut = signOut;

/** Sets what to do, instead of a plain sign-out, when the backend says that the account is deleted. */
export function registerDeletedAccountHandler(handler: typeof signOut): void {
  deletedAccountHandler = handler;
}

export const leaveDeletedAccount: typeof signOut = async (options) => {
  await afterCalls();
  await deletedAccountHandler(options);
};

export const appClient: ApiClient = createMavuClient({
  baseUrl: `${envConfig.api.baseURL}/api/v1`,
  fetch: httpFetch,
  logger: getLogger("api"),
  auth: getJwt,
  onRequest: attachDeviceHeaders(getDeviceHeaders),
  onError: handleGlobalError({
    clearJwtCache,
    isDeletingAccount,
    signOut: leaveDeletedAccount,
  }),
});

let registered: { client: ApiClient; queryClient: QueryClient } | undefined;

/** Makes both clients reachable for code that runs outside the screens. */
export function configureApiClients(client: ApiClient, queryClient: QueryClient): void {
  registered = { client, queryClient };
}

export function getClient(): ApiClient {
  if (!registered) throw new Error("API client not configured — call configureApiClients() at app startup");
  return registered.client;
}

export function getQueryClient(): QueryClient {
  if (!registered) throw new Error("QueryClient not configured — call configureApiClients() at app startup");
  return registered.queryClient;
}

/** True from the user's last confirmation until the backend's answer. */
export function isDeletingAccount(): boolean {
  return Boolean(registered?.queryClient.isMutating({ mutationKey: ["deleteAccount"] }));
}
