export { useAppHeartbeatEventHandlers } from "./use-app-heartbeat-event-handlers";
