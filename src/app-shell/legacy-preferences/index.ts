import type { StoreApi } from "zustand";
import { useCallEndedPromotionStore } from "#/src/features/calls/ended/promotion-store";
import { useCallDisplaySettingsStore } from "#/src/features/calls/preferences";
import { useLiveTranscribeSettingsStore } from "#/src/features/live-transcribe/settings-store";
import { useAppearanceStore } from "#/src/features/settings/appearance-store";
import { getLogger } from "#/src/foundation/logger";
import {
  readLegacyState,
  readPersistedState,
  writePersistedState,
} from "#/src/foundation/storage/stored-state";
import { useTranscriptPreferencesStore } from "#/src/services/transcripts/preferences-store";
import {
  appearancePreference,
  booleanOrNothing,
  fontSizeFromLegacyIndex,
  liveTranscribeButtonDisplay,
  liveTranscribeButtonPosition,
  liveTranscribeFontWeight,
  timestampOrNothing,
} from "./converters";

const LEGACY_STORE = {
  datastore: "quendo-datastore-storage",
  liveTranscribeDatastore: "quendo-lt-datastore-storage",
  settings: "quendo-settings-storage",
  liveTranscribe: "liveTranscribe-store",
  flags: "quendo-flags-storage",
} as const;

const IMPORT_MARKER = "mavu.store.legacy-preferences-migration";

/** Gives a store what the former app knew, unless the user has made a choice in this one already. */
function fill<State extends object>(store: StoreApi<State>, former: Partial<State>): void {
  const state = store.getState();
  const defaults = Object.entries(store.getInitialState()) as [keyof State, unknown][];
  const known = Object.entries(former).filter(([, value]) => value !== undefined);
  if (known.length > 0 && defaults.every(([name, value]) => state[name] === value))
    store.setState(Object.fromEntries(known) as Partial<State>);
}

/** Takes over the preferences of the app that this one replaces, once for each install. */
function importLegacyPreferencesIfNeeded(): void {
  if (readPersistedState(IMPORT_MARKER)?.imported === true) return;
  const settings = readLegacyState(LEGACY_STORE.settings);
  const liveTranscribe = readLegacyState(LEGACY_STORE.liveTranscribe);
  const flags = readLegacyState(LEGACY_STORE.flags);

  fill(useTranscriptPreferencesStore, {
    saveCallTranscripts: booleanOrNothing(readLegacyState(LEGACY_STORE.datastore)?.autoSave),
    saveLiveTranscripts: booleanOrNothing(readLegacyState(LEGACY_STORE.liveTranscribeDatastore)?.autoSave),
  });
  fill(useCallDisplaySettingsStore, { fontSize: fontSizeFromLegacyIndex(settings?.chatFontSize) });
  fill(useLiveTranscribeSettingsStore, {
    fontSize: fontSizeFromLegacyIndex(liveTranscribe?.fontSize),
    fontWeight: liveTranscribeFontWeight(liveTranscribe?.fontWeight),
    isShakeToClearEnabled: booleanOrNothing(liveTranscribe?.isShakeToClearContentEnabled),
    autoStartTranscription:
      liveTranscribe?.hasUsedLiveTranscribe === true ||
      liveTranscribe?.showCallToAction === false ||
      undefined,
    buttonDisplay: liveTranscribeButtonDisplay(liveTranscribe?.liveTranscribeButtonVisibility),
    buttonPosition: liveTranscribeButtonPosition(liveTranscribe?.liveTranscribeButtonPosition),
  });
  fill(useCallEndedPromotionStore, {
    hasMadeDemoCall: flags?.hasMadeDemoCall === true || undefined,
    postCallFeedbackModalLastShownAt: timestampOrNothing(flags?.postCallFeedbackModalLastShownAt),
    referralPromotionLastShownAt: timestampOrNothing(flags?.referralPromotionLastShownAt),
    referralPromotionLastSharedAt: timestampOrNothing(flags?.referralPromotionLastSharedAt),
  });
  fill(useAppearanceStore, { preference: appearancePreference(flags?.appearance) });

  writePersistedState(IMPORT_MARKER, { imported: true });
}

try {
  importLegacyPreferencesIfNeeded();
} catch (error) {
  // Without its marker the import runs again at the next start.
  getLogger("legacy-preferences").error("import failed", { error });
}
