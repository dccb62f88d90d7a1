/*
 * Hands one analytics client down the React tree. The context itself stays inside the factory, so
 * the exported provider and hook are the only ways to it.
 */
import { createContext, type ReactNode, use } from "react";
import type { AnalyticsClient } from "./client";

function createAnalyticsContext() {
  const Context = createContext<AnalyticsClient | null>(null);

  // biome-ignore lint/correctness/noComponentHookFactories: called once, when this module loads
  function AnalyticsProvider({ client, children }: { client: AnalyticsClient; children: ReactNode }) {
    return <Context value={client}>{children}</Context>;
  }

  // biome-ignore lint/correctness/noComponentHookFactories: as above
  function useAnalytics(): AnalyticsClient {
    const client = use(Context);
    // Null is the default without a provider, so a misplaced component fails here rather than at
    // its first event.
    if (!client) throw new Error("useAnalytics must be used within an AnalyticsProvider");
    return client;
  }

  return { AnalyticsProvider, useAnalytics };
}

export const { AnalyticsProvider, useAnalytics } = createAnalyticsContext();
