import { create } from "zustand";
import { persist } from "zustand/middleware";
import { withDevtools } from "#/src/foundation/debug";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

interface TranscriptPreferences {
  saveCallTranscripts: boolean;
  saveLiveTranscripts: boolean;
}

export const useTranscriptPreferencesStore = create<TranscriptPreferences>()(
  persist(
    withDevtools((): TranscriptPreferences => ({ saveCallTranscripts: true, saveLiveTranscripts: true }), {
      name: "TranscriptPreferencesStore",
    }),
    {
      name: "mavu.store.transcript-preferences",
      storage: createLazyJSONStorage<TranscriptPreferences>(),
      merge: mergeStored,
    },
  ),
);

export const transcriptPreferencesActions = {
  setSaveCallTranscripts: (saveCallTranscripts: boolean) =>
    useTranscriptPreferencesStore.setState({ saveCallTranscripts }),
  setSaveLiveTranscripts: (saveLiveTranscripts: boolean) =>
    useTranscriptPreferencesStore.setState({ saveLiveTranscripts }),
};

resetStoreAtSignOut("transcript-preferences", useTranscriptPreferencesStore);
