import { createKeptStore } from "#/src/foundation/storage/kept-store";
import { mergeStored } from "#/src/foundation/storage/store-storage";

export { CALL_LANGUAGES, type CallLanguage, findCallLanguageLabel, toCallLanguageValue } from "./languages";

export const CALL_FONT_SIZES: readonly number[] = [15, 16, 17, 18, 20, 22, 24, 34, 39, 48, 56];
const CALL_DEFAULT_FONT_SIZE = 22;
export const CALL_DEFAULT_FONT_SIZE_INDEX = CALL_FONT_SIZES.indexOf(CALL_DEFAULT_FONT_SIZE);
/** The slider's positions are places in `CALL_FONT_SIZES`. */
export const CALL_FONT_SIZE_SLIDER_MIN = 0;
export const CALL_FONT_SIZE_SLIDER_MAX = CALL_FONT_SIZES.length - 1;
export const CALL_FONT_SIZE_SLIDER_STEP = 1;

/** While it is off, the setting stays off too. */
export const PIP_CAPTIONS_FEATURE_ENABLED: boolean = false;

interface CallDisplaySettings {
  fontSize: number;
  pipCaptionsEnabled: boolean;
}

export const useCallDisplaySettingsStore = createKeptStore<CallDisplaySettings>(
  "call-display-settings",
  () => ({ fontSize: CALL_DEFAULT_FONT_SIZE, pipCaptionsEnabled: false }),
  {
    merge(stored, defaults) {
      const settings = mergeStored(stored, defaults);
      return {
        fontSize: CALL_FONT_SIZES.includes(settings.fontSize) ? settings.fontSize : CALL_DEFAULT_FONT_SIZE,
        pipCaptionsEnabled: PIP_CAPTIONS_FEATURE_ENABLED && settings.pipCaptionsEnabled,
      };
    },
  },
);

export const callDisplaySettingsActions = {
  setFontSize: (fontSize: number) => useCallDisplaySettingsStore.setState({ fontSize }),
  setPipCaptionsEnabled: (enabled: boolean) =>
    useCallDisplaySettingsStore.setState({ pipCaptionsEnabled: PIP_CAPTIONS_FEATURE_ENABLED && enabled }),
};

export type QuickReplyType = "intro" | "wait" | "repeat";

export interface QuickReply {
  message: string;
  viewOnCallScreen: boolean;
  /** Sent by itself once the other party answers. */
  sendAsCallStarts: boolean;
}

type QuickReplies = Record<QuickReplyType, QuickReply>;

const quickReply = (message: string): QuickReply => ({
  message,
  viewOnCallScreen: true,
  sendAsCallStarts: false,
});

export const INITIAL_STATE: QuickReplies = {
  intro: quickReply("Hi, I am using text to communicate. Please be patient."),
  wait: quickReply("Patience please. One moment while I type."),
  repeat: quickReply("Can you repeat?"),
};

function migrateQuickRepliesState(stored?: unknown): QuickReplies {
  const replies = (stored ?? {}) as Partial<Record<QuickReplyType, Partial<QuickReply>>>;
  return {
    intro: { ...INITIAL_STATE.intro, ...replies.intro },
    wait: { ...INITIAL_STATE.wait, ...replies.wait },
    repeat: { ...INITIAL_STATE.repeat, ...replies.repeat },
  };
}

export const useQuickRepliesStore = createKeptStore("quick-replies", () => INITIAL_STATE, {
  version: 1,
  migrate: migrateQuickRepliesState,
});

const changeReply = (type: QuickReplyType, changes: Partial<QuickReply>) =>
  useQuickRepliesStore.setState((replies) => ({ [type]: { ...replies[type], ...changes } }));

export const quickRepliesActions = {
  setMessage: (type: QuickReplyType, message: string) => changeReply(type, { message }),
  setViewOnCallScreen: (type: QuickReplyType, viewOnCallScreen: boolean) =>
    changeReply(type, { viewOnCallScreen }),
  setSendAsCallStarts: (sendAsCallStarts: boolean) => changeReply("intro", { sendAsCallStarts }),
  resetMessage: (type: QuickReplyType) => changeReply(type, { message: INITIAL_STATE[type].message }),
};
