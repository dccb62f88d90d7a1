import { useSyncExternalStore } from "react";

/** The call engine lies above the services, so it tells them here whether the user is on a call. */
interface CallActivity {
  isConnected(): boolean;
  subscribe(listener: () => void): () => void;
}

let activity: CallActivity = { isConnected: () => false, subscribe: () => () => {} };

/** Called as the call engine loads, before anything renders. */
export function registerCallActivity(source: CallActivity): void {
  activity = source;
}

/** Whether the active call is connected; one that is still being set up doesn't count. */
export const useIsOnCall = (): boolean => useSyncExternalStore(activity.subscribe, activity.isConnected);
