import { useSyncExternalStore } from "react";

/** The state of the user's calls, reported by the call engine: this folder may not import it. */
interface CallActivity {
  isConnected(): boolean;
  /** Counts an ended call, too, until the user has closed its last screen. */
  hasCalls(): boolean;
  subscribe(listener: () => void): () => void;
}

let activity: CallActivity = { isConnected: () => false, hasCalls: () => false, subscribe: () => () => {} };

/** Called as the call engine loads, before anything renders. */
export function registerCallActivity(source: CallActivity): void {
  activity = source;
}

/** Whether the active call is connected; one that is still being set up doesn't count. */
export const useIsOnCall = (): boolean => useSyncExternalStore(activity.subscribe, activity.isConnected);

/** Resolves once there are no calls. For actions that would cut one off, which may be a call to 911. */
export const afterCalls = (): Promise<void> =>
  new Promise((resolve) => {
    const check = () => {
      if (activity.hasCalls()) return;
      unsubscribe();
      resolve();
    };
    const unsubscribe = activity.subscribe(check);
    check();
  });
