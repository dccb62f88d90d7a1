import { ensureFreshUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import type { StepWatchdog } from "../observability";

export const STALL_TIMEOUT_MS = 8000;

interface LoadedUser {
  user: User;
  /** By a second request, after the first one hung. */
  recovered: boolean;
}

/**
 * The signed-in user's record. A request that hangs is given up for a fresh one, whose outcome alone then counts.
 * `onStall` hears of it first and answers whether anybody still waits.
 */
export function loadUser(watchdog: StepWatchdog, onStall: () => boolean): Promise<LoadedUser> {
  return new Promise<LoadedUser>((resolve, reject) => {
    let recovered = false;
    const follow = (request: Promise<User>, isFresh: boolean) =>
      request.then(
        (user) => isFresh === recovered && resolve({ user, recovered }),
        (error) => isFresh === recovered && reject(error),
      );
    watchdog.start(STALL_TIMEOUT_MS, () => {
      if (!onStall()) return;
      recovered = true;
      void follow(ensureFreshUser(), true);
    });
    // Anew: a request from before the sign-in may still be on its way, to a refusal.
    void follow(ensureFreshUser(), false);
  }).finally(() => watchdog.stop());
}

/** In the words of the step reports. */
export function classifyEnsureUserError(error: unknown): string {
  const text = error instanceof Error ? `${error.name} ${error.message}` : String(error);
  if (/timeout|timed out/i.test(text)) return "timeout";
  if (/network/i.test(text)) return "network_error";
  const status = typeof error === "object" && error !== null && "status" in error ? error.status : undefined;
  return typeof status === "number" && status >= 500 ? "server_error" : "unknown";
}
