import type { Activities } from "./activities";
import { type Intent, saveContact } from "./address-book";
import type { Played } from "./expo-modules";
import type { Host } from "./host";

const CALL = "android.intent.action.CALL";

/** What an app asks the phone to open: it lies over the app until the user comes back from it. */
export const createIntents = (host: Host, { inFront }: Activities): Record<string, Played> => ({
  ExpoIntentLauncher: {
    startActivity(action: string, intent: Intent) {
      if (action === CALL && !host.isGranted("android.permission.CALL_PHONE"))
        return Promise.reject(new Error("Permission Denial: starting Intent"));
      host.handOver(`${action} ${intent.data}`);
      return inFront(() => {
        if (action !== CALL) saveContact(host.storage.people, action, intent);
        return { resultCode: 0 };
      });
    },
  },
});
