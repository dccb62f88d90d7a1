import { create } from "zustand";
import { persist } from "zustand/middleware";
import { withDevtools } from "#/src/foundation/debug";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

export interface LiveTranscribeSettings {
  fontSize: number;
  fontWeight: string;
  isShakeToClearEnabled: boolean;
  autoStartTranscription: boolean;
  buttonDisplay: "icon" | "full" | "hidden";
  buttonPosition: "left" | "center" | "right";
}

export const useLiveTranscribeSettingsStore = create<LiveTranscribeSettings>()(
  persist(
    withDevtools(
      (): LiveTranscribeSettings => ({
        fontSize: 34,
        fontWeight: "400",
        isShakeToClearEnabled: true,
        autoStartTranscription: false,
        buttonDisplay: "full",
        buttonPosition: "right",
      }),
      { name: "LiveTranscribeSettingsStore" },
    ),
    {
      name: "mavu.store.live-transcribe-settings",
      storage: createLazyJSONStorage<LiveTranscribeSettings>(),
      merge: mergeStored,
    },
  ),
);

resetStoreAtSignOut("live-transcribe-settings", useLiveTranscribeSettingsStore);
