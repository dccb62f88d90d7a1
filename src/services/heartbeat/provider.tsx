import { useQueryClient } from "@tanstack/react-query";
import { createContext, type ReactNode, use, useEffect } from "react";
import { useMavuClient } from "#/src/api/client-provider";
import { useIsOnCall } from "#/src/foundation/on-call";
import { appState } from "#/src/platform/app-state";
import { useSession } from "#/src/services/auth/session";
import { useHeartbeatEventHandlers } from "./event-handlers";
import { heartbeat } from "./heartbeat";
import type { HeartbeatClient } from "./socket";

const HeartbeatContext = createContext<HeartbeatClient | null>(null);

export function useHeartbeat(): HeartbeatClient {
  const client = use(HeartbeatContext);
  if (!client) throw new Error("useHeartbeat must be used within HeartbeatProvider");
  return client;
}

interface HeartbeatProviderProps {
  hbClient: HeartbeatClient;
  children: ReactNode;
}

function HeartbeatProvider({ hbClient, children }: HeartbeatProviderProps) {
  useHeartbeatEventHandlers(hbClient, useQueryClient(), useMavuClient());
  return <HeartbeatContext value={hbClient}>{children}</HeartbeatContext>;
}

/** Keeps the socket open while somebody signed in looks at the app and isn't on a call. */
export function MavuHeartbeatProvider({ children }: { children: ReactNode }) {
  const { isAuthenticated } = useSession();
  const isOnCall = useIsOnCall();

  useEffect(() => {
    if (isAuthenticated) void heartbeat.connect();
    else heartbeat.disconnect();
  }, [isAuthenticated]);

  useEffect(() => {
    if (isOnCall) heartbeat.disconnect();
    else if (isAuthenticated && appState.current() === "active") void heartbeat.connect();
  }, [isOnCall, isAuthenticated]);

  useEffect(() => {
    const subscription = appState.onChange((state) => {
      if (state === "background") heartbeat.disconnect();
      else if (state === "active" && isAuthenticated && !isOnCall) void heartbeat.connect();
    });
    return () => subscription.remove();
  }, [isOnCall, isAuthenticated]);

  return <HeartbeatProvider hbClient={heartbeat}>{children}</HeartbeatProvider>;
}
