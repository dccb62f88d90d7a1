import { ensureFreshUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import type { StepWatchdog } from "../observability";

export const STALL_TIMEOUT_MS = 8000;

interface LoadedUser {
  user: User;
  /** True if a second request has loaded the user, because the first one took too long. */
  recovered: boolean;
}

/**
 * Loads the signed-in user's record. If the request takes too long, `onStall` is called. If it returns true, because
 * the screen is still open, a second request is made, and only its outcome counts.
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
    // A fresh request, since one from before the sign-in may still be running, and will be refused.
    void follow(ensureFreshUser(), false);
  }).finally(() => watchdog.stop());
}

/** Names the error as the reports about steps do. */
export function classifyEnsureUserError(error: unknown): string {
  const text = error instanceof Error ? `${error.name} ${error.message}` : String(error);
  if (/timeout|timed out/i.test(text)) return "timeout";
  if (/network/i.test(text)) return "network_error";
  const status = typeof error === "object" && error !== null && "status" in error ? error.status : undefined;
  return typeof status === "number" && status >= 500 ? "server_error" : "unknown";
}
