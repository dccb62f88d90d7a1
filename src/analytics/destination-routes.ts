import type { Properties } from "./event";

interface Route {
  eventName: string;
  parameters?: Properties;
}

export type DestinationRoutes = Record<string, Partial<Record<"facebook" | "firebase" | "appsflyer", Route>>>;

const debugEvent: Route = { eventName: "mavu_debug_event" };

/** The events that are sent to ad networks, each under the network's name for it. No other event is. */
export const analyticsDestinationRoutes: DestinationRoutes = {
  analytics_debug_event_received: { facebook: debugEvent, firebase: debugEvent, appsflyer: debugEvent },
};
