export interface SignOutOptions {
  /** The caller moves the routing status itself later, so its screen stays up while the sign-out runs. */
  preserveStatus?: boolean;
  /** Leaves out telling the backend that this device signed out. */
  skipDeviceSignOut?: boolean;
}

/** `hurry` fires when someone signs in: whatever waits for the network gives up at once. */
type SignOutSequence = (options: SignOutOptions, hurry: AbortSignal) => Promise<void>;

let sequence: SignOutSequence | undefined;
let run: { promise: Promise<void>; hurry: AbortController } | undefined;

export function installSignOutSequence(installed: SignOutSequence): void {
  sequence = installed;
}

/** The one way to sign out. Whoever asks while a sign-out is running shares that run. */
export function signOut(options: SignOutOptions = {}): Promise<void> {
  if (!sequence) return Promise.reject(new Error("signOut not configured — call createAuth() first"));
  if (!run) {
    const hurry = new AbortController();
    const promise = sequence(options, hurry.signal).finally(() => {
      run = undefined;
    });
    run = { promise, hurry };
  }
  return run.promise;
}

/** A sign-in waits for this, so that no run of the last user's sign-out can reach the new session. */
export async function finishRunningSignOut(): Promise<void> {
  run?.hurry.abort();
  await run?.promise.catch(() => {});
}

export function useSignOut(): typeof signOut {
  return signOut;
}
