import { randomUUID } from "#/src/platform/random-uuid";

let sessionId: string | undefined;

/** An id that marks the logs and events of one registration. It changes when the app is started again. */
export function getFlowSessionId(): string {
  try {
    sessionId ??= randomUUID();
    return sessionId;
  } catch {
    return "session-unavailable";
  }
}
