import { randomUUID } from "#/src/platform/random-uuid";

let flowSessionId: string | undefined;

/** One id for the life of the process; it ties the records of a registration together. */
export function getFlowSessionId(): string {
  try {
    flowSessionId ??= randomUUID();
    return flowSessionId;
  } catch {
    return "session-unavailable";
  }
}
