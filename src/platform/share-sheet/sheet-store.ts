import { create } from "zustand";
import { type CacheFile, readCacheFile } from "../cache-files/index.web";
import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import type { ShareSheetOptions } from "./contract";

export interface SharedThing extends ShareSheetOptions {
  file?: CacheFile;
}

declare module "../phone" {
  interface PhoneControls {
    shareSheet: {
      /** What left the app by the share sheet, oldest first. */
      shared(): readonly (SharedThing & { target: string })[];
    };
  }
}

interface Request extends SharedThing {
  resolve(answer: { target: string }): void;
  reject(error: Error): void;
}

const shared: (SharedThing & { target: string })[] = [];
if (HAS_PHONE_CONTROLS) exposeControls("shareSheet", { shared: () => shared });

export const useShareSheetStore = create<{ request: Request | null }>()(() => ({ request: null }));

function take(): Request | null {
  const { request } = useShareSheetStore.getState();
  useShareSheetStore.setState({ request: null });
  return request;
}

export const shareSheetActions = {
  open(options: ShareSheetOptions): Promise<{ target: string }> {
    shareSheetActions.dismiss();
    return new Promise((resolve, reject) => {
      useShareSheetStore.setState({
        request: { ...options, file: readCacheFile(options.url), resolve, reject },
      });
    });
  },
  shareTo(target: string) {
    const request = take();
    if (!request) return;
    const { resolve, reject: _, ...thing } = request;
    shared.push({ ...thing, target });
    resolve({ target });
  },
  dismiss() {
    take()?.reject(new Error("User did not share"));
  },
};
