import { createContext, type ReactNode, use } from "react";
import type { ApiClient } from "./client";

const ClientContext = createContext<ApiClient | null>(null);

export function MavuClientProvider({ client, children }: { client: ApiClient; children: ReactNode }) {
  return <ClientContext value={client}>{children}</ClientContext>;
}

export function useMavuClient(): ApiClient {
  const client = use(ClientContext);
  if (!client) throw new Error("useMavuClient must be used within MavuClientProvider");
  return client;
}
