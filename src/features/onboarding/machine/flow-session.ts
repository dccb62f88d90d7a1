import { randomUUID } from "#/src/platform/random-uuid";

let sessionId: string | undefined;

/** One id for the life of the app's process; it ties the logs and events of one registration together. */
export function getFlowSessionId(): string {
  try {
    sessionId ??= randomUUID();
    return sessionId;
  } catch {
    return "session-unavailable";
  }
}
