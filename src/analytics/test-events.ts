import { vi } from "vitest";
import type { AnalyticsClient } from "./client";
import type { IdentifyEvent, Properties, ScreenEvent, TrackEvent } from "./event";
import type { AnalyticsStorage } from "./traits";

const base = (message_id: string) => ({
  anonymous_id: "anonymous",
  timestamp: new Date().toISOString(),
  message_id,
  context: {},
});

export const tracked = (event: string, properties: Properties = {}, id = event): TrackEvent => ({
  ...base(id),
  type: "track",
  event,
  properties,
});
export const viewed = (name: string, properties: Properties = {}): ScreenEvent => ({
  ...base(name),
  type: "screen",
  name,
  properties,
});
export const identified = (user_id: string, traits: Record<string, string> = {}): IdentifyEvent => ({
  ...base(user_id),
  type: "identify",
  user_id,
  traits,
});

export function createMemoryStorage(): AnalyticsStorage {
  const values = new Map<string, string>();
  return {
    get: (key) => values.get(key) ?? null,
    set: (key, value) => void values.set(key, value),
    clear: () => values.clear(),
  };
}

export const createFakeClient = () => {
  const track = vi.fn<AnalyticsClient["track"]>().mockResolvedValue();
  return { track, client: { track } as unknown as AnalyticsClient };
};
