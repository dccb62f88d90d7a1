/*
 * Declares the debug panels of several features as plain data: the controls, presets and actions
 * that the panel screens render. Control keys and preset keys must match, since both name entries
 * in the overrides stored under the panel's id. Most of the logic sits in the support panel, whose
 * actions read the stored texts at the moment of the press, close the debug sheet and then open a
 * support screen.
 */
import {
  appendDebugTranscriptionSegment,
  liveTranscribeSettingsActions,
  useLiveTranscribeSettingsStore,
} from "#/src/features/live-transcribe";
import { shownContactsActions } from "#/src/features/recents";
import {
  type DebugPanel,
  debugActions,
  SETTINGS_DEBUG_PANEL_ID,
  SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY,
  SETTINGS_VERIFICATION_SNACKBAR_MOCK_OPTIONS,
  useDebugStore,
} from "#/src/foundation/debug";
import {
  openSupportConversation,
  openSupportHome,
  openSupportNewMessage,
  openSupportStartConversation,
} from "#/src/foundation/external-links";

/**
 * Shared by the transcription and typed text pickers; the live transcribe presets must use these
 * same words.
 */
const SAMPLE_LENGTHS = ["empty", "short", "long"];

/**
 * The const assertion makes this a tuple, so the type of its first entry is known to be a string
 * and can back up the random pick.
 */
const SENTENCES = [
  "Could you repeat that last part?",
  "I am testing saved Live Transcribe messages.",
  "The simulator can add this transcript without speech recognition.",
  "This message should appear in the saved local transcript.",
  "Let's make sure final segments persist correctly.",
] as const;

export const liveTranscribePanel: DebugPanel = {
  id: "live-transcribe",
  label: "Live Transcribe",
  controls: [
    { key: "transcription", label: "Transcription", type: "picker", options: SAMPLE_LENGTHS },
    { key: "isTranscribing", label: "Is Transcribing", type: "toggle" },
    { key: "isFlipped", label: "Is Flipped", type: "toggle" },
    { key: "typedText", label: "Typed Text", type: "picker", options: SAMPLE_LENGTHS },
    { key: "audioLevel", label: "Audio Level", type: "slider", min: 0, max: 1, step: 0.05 },
  ],
  presets: [
    {
      label: "Active Session",
      values: {
        transcription: "long",
        isTranscribing: true,
        audioLevel: 0.6,
        isFlipped: false,
        typedText: "short",
      },
    },
    {
      label: "Flipped + Quiet",
      values: {
        transcription: "short",
        isTranscribing: true,
        audioLevel: 0.1,
        isFlipped: true,
        typedText: "empty",
      },
    },
    {
      label: "First Launch (CTA)",
      values: { transcription: "empty", isTranscribing: false, audioLevel: 0, typedText: "empty" },
    },
  ],
  actions: [
    {
      label: "Add random transcript message",
      // Math.random stays below 1, so the index runs from 0 to 4: 0.5 gives 2 and 0.99 gives 4.
      // The fallback to the first sentence isn't reached at run time and just settles the type.
      onPress: () =>
        appendDebugTranscriptionSegment(
          SENTENCES[Math.floor(Math.random() * SENTENCES.length)] ?? SENTENCES[0],
        ),
    },
    {
      label: "Deactivate Live Transcribe",
      // Turns off the auto-start setting in the live transcribe settings; it doesn't touch this
      // panel's overrides.
      onPress: () => liveTranscribeSettingsActions.setAutoStartTranscription(false),
    },
    {
      label: "Reset user preferences",
      // The second argument replaces the whole state instead of merging into it, so keys that the
      // initial state lacks disappear too.
      onPress: () =>
        useLiveTranscribeSettingsStore.setState(useLiveTranscribeSettingsStore.getInitialState(), true),
    },
  ],
};

/**
 * The preset counts have to stay within the slider's range of 0 to 19; "Full List" uses its upper
 * end.
 */
export const recentsPanel: DebugPanel = {
  id: "recents",
  label: "Recents",
  controls: [{ key: "mockCount", label: "Mock count", type: "slider", min: 0, max: 19, step: 1 }],
  presets: [
    { label: "Full List", values: { mockCount: 19 } },
    { label: "Few Items", values: { mockCount: 2 } },
    { label: "Three Items", values: { mockCount: 3 } },
    { label: "Empty", values: { mockCount: 0 } },
  ],
  actions: [{ label: "Refresh suggested contacts", onPress: shownContactsActions.requestRefresh }],
};

/**
 * Has neither presets nor actions, so the detail screen shows just the "Customize" part, without
 * the divider.
 */
export const scamDetectionPanel: DebugPanel = {
  id: "scam-detection",
  label: "Scam Detection",
  controls: [
    {
      key: "forceReason",
      label: "Force BlockReason",
      type: "picker",
      options: ["off", "none", "suspended", "country", "no-sim", "emulator"],
      defaultValue: "off",
    },
    { key: "suspensionReason", label: "Mock suspension reason", type: "text", defaultValue: "" },
  ],
};

/**
 * Id, key and options are imported from the debug foundation, so the presets write under the very
 * key the picker uses. The texts "Name", "Email" and "Off" have to match the imported options.
 */
export const settingsPanel: DebugPanel = {
  id: SETTINGS_DEBUG_PANEL_ID,
  label: "Settings",
  controls: [
    {
      key: SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY,
      label: "Verification snackbar",
      type: "picker",
      options: SETTINGS_VERIFICATION_SNACKBAR_MOCK_OPTIONS,
      defaultValue: "Off",
    },
  ],
  presets: [
    { label: "Name verification snackbar", values: { [SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY]: "Name" } },
    { label: "Email verification snackbar", values: { [SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY]: "Email" } },
  ],
};

/**
 * Both the panel's id and the key under which storedSupportText finds its overrides; the two must
 * not drift apart.
 */
const SUPPORT = "support";
/**
 * Used twice: as the default of the field and as the text sent on when nothing is stored, so what
 * the field starts with is also what the action uses.
 */
const PREFILL = "Hi, I need help with ";
/**
 * Like the prefill, it is both the field's default and the action's fallback.
 */
const START_TEXT = "Debug: start-conversation auto-send test";

/**
 * Reads the store directly instead of through a hook, because it is called from press handlers. A
 * missing entry, a value that isn't a string and an empty text all give undefined, so an emptied
 * prefill field falls back to PREFILL.
 */
function storedSupportText(key: string): string | undefined {
  const value = useDebugStore.getState().overrides[SUPPORT]?.[key];
  return typeof value === "string" && value ? value : undefined;
}

/**
 * Wraps an opener into a press handler that first clears the sheet's open flag and then opens the
 * target. Openers that need a stored text call storedSupportText inside the wrapped function, so
 * it is read on the press and not while this module loads.
 */
const afterClosing = (open: () => void) => () => {
  debugActions.setPanelOpen(false);
  open();
};

export const supportPanel: DebugPanel = {
  id: SUPPORT,
  label: "Support",
  controls: [
    { key: "prefill", label: "New Message Prefill", type: "text", defaultValue: PREFILL },
    {
      key: "startText",
      label: "Start-Conversation Text (auto-sends!)",
      type: "text",
      defaultValue: START_TEXT,
    },
    { key: "conversationId", label: "Conversation ID", type: "text", defaultValue: "" },
  ],
  actions: [
    { label: "Open Home", onPress: afterClosing(openSupportHome) },
    { label: "Open New Chat", onPress: afterClosing(() => openSupportNewMessage()) },
    {
      label: "Open New Chat with Prefill",
      onPress: afterClosing(() => openSupportNewMessage(storedSupportText("prefill") ?? PREFILL)),
    },
    {
      label: "Start Conversation (sends!)",
      onPress: afterClosing(() => openSupportStartConversation(storedSupportText("startText") ?? START_TEXT)),
    },
    {
      label: "Open Conversation (ID required)",
      // Checks the id before anything closes: without one the press does nothing and the sheet
      // stays open. With one, the wrapped handler is built and called at once.
      onPress() {
        const id = storedSupportText("conversationId");
        if (id) afterClosing(() => openSupportConversation(id))();
      },
    },
  ],
};

/**
 * Its mockCount is separate from the one in the recents panel, as overrides are kept per panel id.
 * Here the range ends at 5.
 */
export const voicemailPanel: DebugPanel = {
  id: "voicemail",
  label: "Voicemail",
  controls: [{ key: "mockCount", label: "Mock count", type: "slider", min: 0, max: 5, step: 1 }],
  presets: [
    { label: "One Voicemail", values: { mockCount: 1 } },
    { label: "Five Voicemails", values: { mockCount: 5 } },
    { label: "Empty", values: { mockCount: 0 } },
  ],
};
