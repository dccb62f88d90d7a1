import { createKeptStore } from "#/src/foundation/storage/kept-store";

interface TranscriptPreferences {
  saveCallTranscripts: boolean;
  saveLiveTranscripts: boolean;
}

export const useTranscriptPreferencesStore = createKeptStore<TranscriptPreferences>(
  "transcript-preferences",
  () => ({ saveCallTranscripts: true, saveLiveTranscripts: true }),
);

export const transcriptPreferencesActions = {
  setSaveCallTranscripts: (saveCallTranscripts: boolean) =>
    useTranscriptPreferencesStore.setState({ saveCallTranscripts }),
  setSaveLiveTranscripts: (saveLiveTranscripts: boolean) =>
    useTranscriptPreferencesStore.setState({ saveLiveTranscripts }),
};
