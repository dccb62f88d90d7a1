import { useCallEndedPromotionStore } from "#/src/features/calls/ended/promotion-store";
import { useCallDisplaySettingsStore } from "#/src/features/calls/preferences";
import { useLiveTranscribeSettingsStore } from "#/src/features/live-transcribe/settings-store";
import { useAppearanceStore } from "#/src/features/settings/appearance-store";
import { getLogger } from "#/src/foundation/logger";
import {
  type Fields,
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
  timestampOrNull,
} from "./converters";

const LEGACY_STORE = {
  datastore: "quendo-datastore-storage",
  liveTranscribeDatastore: "quendo-lt-datastore-storage",
  settings: "quendo-settings-storage",
  liveTranscribe: "liveTranscribe-store",
  flags: "quendo-flags-storage",
} as const;

const IMPORT_MARKER = "mavu.store.legacy-preferences-migration";

interface PreferencesStore<State> {
  getInitialState(): State;
  setState(state: NoInfer<State>): void;
  persist: { getOptions(): { name?: string } };
}

/** Whether the user has changed nothing yet. */
const isDefaultLike = (stored: Fields | null, defaults: object): boolean =>
  stored === null ||
  Object.entries(defaults).every(([name, value]) => !(name in stored) || stored[name] === value);

/** Gives a store what the former app knew, unless the user has made a choice in this one already. */
function fill<State extends object>(
  store: PreferencesStore<State>,
  convert: (stored: Partial<State>) => State | null | undefined,
): void {
  const { name = "" } = store.persist.getOptions();
  const stored = readPersistedState(name);
  if (!isDefaultLike(stored, store.getInitialState())) return;
  const state = convert((stored ?? {}) as Partial<State>);
  if (!state) return;
  writePersistedState(name, state);
  store.setState(state);
}

/** Takes over the preferences of the app that this one replaces, once for each install. */
function importLegacyPreferencesIfNeeded(): void {
  if (readPersistedState(IMPORT_MARKER)?.imported === true) return;

  fill(useTranscriptPreferencesStore, (stored) => {
    const calls = booleanOrNothing(readLegacyState(LEGACY_STORE.datastore)?.autoSave);
    const live = booleanOrNothing(readLegacyState(LEGACY_STORE.liveTranscribeDatastore)?.autoSave);
    if (calls === undefined && live === undefined) return undefined;
    return {
      saveCallTranscripts: calls ?? stored.saveCallTranscripts ?? true,
      saveLiveTranscripts: live ?? stored.saveLiveTranscripts ?? true,
    };
  });

  fill(useCallDisplaySettingsStore, (stored) => {
    const fontSize = fontSizeFromLegacyIndex(readLegacyState(LEGACY_STORE.settings)?.chatFontSize);
    return fontSize ? { fontSize, pipCaptionsEnabled: stored.pipCaptionsEnabled ?? false } : null;
  });

  fill(useLiveTranscribeSettingsStore, () => {
    const former = readLegacyState(LEGACY_STORE.liveTranscribe);
    const defaults = useLiveTranscribeSettingsStore.getInitialState();
    return (
      former && {
        fontSize: fontSizeFromLegacyIndex(former.fontSize) ?? defaults.fontSize,
        fontWeight: liveTranscribeFontWeight(former.fontWeight) ?? defaults.fontWeight,
        isShakeToClearEnabled: booleanOrNothing(former.isShakeToClearContentEnabled) ?? true,
        autoStartTranscription: former.hasUsedLiveTranscribe === true || former.showCallToAction === false,
        buttonDisplay:
          liveTranscribeButtonDisplay(former.liveTranscribeButtonVisibility) ?? defaults.buttonDisplay,
        buttonPosition:
          liveTranscribeButtonPosition(former.liveTranscribeButtonPosition) ?? defaults.buttonPosition,
      }
    );
  });

  const flags = readLegacyState(LEGACY_STORE.flags);

  fill(
    useCallEndedPromotionStore,
    () =>
      flags && {
        hasMadeDemoCall: flags.hasMadeDemoCall === true,
        postCallFeedbackModalLastShownAt: timestampOrNull(flags.postCallFeedbackModalLastShownAt),
        referralPromotionLastShownAt: timestampOrNull(flags.referralPromotionLastShownAt),
        referralPromotionLastSharedAt: timestampOrNull(flags.referralPromotionLastSharedAt),
      },
  );

  fill(useAppearanceStore, () => {
    const preference = appearancePreference(flags?.appearance);
    return preference && { preference };
  });

  writePersistedState(IMPORT_MARKER, { imported: true });
}

try {
  importLegacyPreferencesIfNeeded();
} catch (error) {
  // Without its marker the import runs again at the next start.
  getLogger("legacy-preferences").error("import failed", { error });
}
