import type { QueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import type { ApiClient } from "#/src/api/client";
import { getAddressOptions, getSettingsOptions, getUserOptions } from "#/src/api/options";
import { INCOMING_EVENT } from "./heartbeat";
import type { HeartbeatClient } from "./socket";

const ignore = () => {};

/** Fetches again what the server says has changed. */
export function useHeartbeatEventHandlers(
  heartbeatClient: HeartbeatClient,
  queryClient: QueryClient,
  client: ApiClient,
): void {
  useEffect(() => {
    const refetch = (
      getOptions: typeof getUserOptions | typeof getSettingsOptions | typeof getAddressOptions,
    ) => {
      const { queryKey } = getOptions({ client });
      return () => void queryClient.refetchQueries({ queryKey });
    };
    const unsubscribe = [
      heartbeatClient.on(INCOMING_EVENT.USER_PROFILE_UPDATE, refetch(getUserOptions)),
      heartbeatClient.on(INCOMING_EVENT.SETTINGS_UPDATE, refetch(getSettingsOptions)),
      heartbeatClient.on(INCOMING_EVENT.ADDRESS_UPDATE, refetch(getAddressOptions)),
      // The calling module hears of calls itself.
      heartbeatClient.on(INCOMING_EVENT.INCOMING_CALL, ignore),
      heartbeatClient.on(INCOMING_EVENT.INCOMING_CALL_UPDATE, ignore),
    ];
    return () => {
      for (const stop of unsubscribe) stop();
    };
  }, [heartbeatClient, queryClient, client]);
}
