import { useSyncExternalStore } from "react";

/** The call engine lies above, so it tells here what the user's calls are up to. */
interface CallActivity {
  isConnected(): boolean;
  /** Any call that the user isn't done with, up to the screen that tells how it ended. */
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

/** For what would cut off a call, and can wait: it may be one for help. */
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
