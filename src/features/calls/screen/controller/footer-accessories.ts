import { useEffect } from "react";
import { useSettings } from "#/src/api/queries/settings";
import { useGetUser } from "#/src/api/queries/user";
import { getLogger } from "#/src/foundation/logger";
import { getEntry } from "../../engine/selectors";
import { callActions, useCallStore } from "../../engine/store";
import {
  CallFooterAccessoryAction,
  CallFooterAccessoryId,
  type CallLanguageTarget,
} from "../../engine/types";
import {
  clearDetectedLanguagePrompt,
  clearRevertLanguagePrompt,
  showLanguageChangeRevertPrompt,
} from "../../events/language-prompts";
import { findCallLanguageLabel } from "../../languages";
import type { CallWithoutWords } from "./call-without-words";
import type { CallLanguageControls } from "./use-call-language";

const logger = getLogger("call-footer-accessories");

function dismissAccessory(callId: string, id: CallFooterAccessoryId): void {
  const accessories = getEntry(callId)?.footerAccessories ?? [];
  if (!accessories.some((accessory) => accessory.id === id)) return;
  if (id === CallFooterAccessoryId.LanguageChangePrompt) clearDetectedLanguagePrompt(callId);
  else if (id === CallFooterAccessoryId.LanguageChangeRevert) clearRevertLanguagePrompt(callId);
  else callActions.clearLanguageFailures(callId);
}

/** Each notice goes when its time is up; a change of the list gives all of them their time anew. */
function useFooterAccessoryTimeouts({ footerAccessories }: Pick<CallWithoutWords, "footerAccessories">) {
  const activeCallId = useCallStore((state) => state.activeCallId);
  useEffect(() => {
    if (activeCallId === null) return;
    const timers = footerAccessories.map(({ id, dismissAfterMs }) =>
      dismissAfterMs === undefined
        ? undefined
        : setTimeout(() => dismissAccessory(activeCallId, id), dismissAfterMs),
    );
    return () => timers.forEach(clearTimeout);
  }, [activeCallId, footerAccessories]);
}

interface PromptContext {
  callId: string;
  /** The language that the call is in, where it is one of the list. */
  current?: CallLanguageTarget;
  language: CallLanguageControls;
  localUserId: string;
}

async function applyDetectedLanguage({ callId, current, language, localUserId }: PromptContext) {
  const detected = getEntry(callId)?.detectedLanguage;
  if (!detected || !current) return;
  const result = await language.changeLanguage(detected, { fallbackCurrentLanguageName: current.name });
  if (result !== "applied") {
    clearDetectedLanguagePrompt(callId, detected.id);
    return;
  }
  // Another language may have been heard while this one was being applied.
  if (getEntry(callId)?.detectedLanguage?.id !== detected.id) return;
  callActions.dropUncertainCaptions(callId, localUserId);
  clearDetectedLanguagePrompt(callId, detected.id);
  showLanguageChangeRevertPrompt(callId, current);
}

async function revertLanguageChange({ callId, current, language }: PromptContext) {
  const target = getEntry(callId)?.revertLanguage;
  if (!target) return;
  await language.changeLanguage(target, { fallbackCurrentLanguageName: current?.name });
  clearRevertLanguagePrompt(callId, target.id);
}

export function useCallFooterAccessories(activeEntry: CallWithoutWords, language: CallLanguageControls) {
  useFooterAccessoryTimeouts(activeEntry);
  const localUserId = useGetUser((user) => user.id).data ?? "";
  const settingsLanguage = useSettings((settings) => settings.speech_to_text).data;
  const currentId = activeEntry.languageOverride ?? settingsLanguage;
  const currentName = currentId && findCallLanguageLabel(currentId);
  const current = currentId && currentName ? { id: currentId, name: currentName } : undefined;

  const handleFooterAccessoryPress = ({ action }: { action: string }): void => {
    const callId = useCallStore.getState().activeCallId;
    if (callId === null) return;
    const context = { callId, current, language, localUserId };
    const report = (message: string) => (error: unknown) =>
      logger.error(message, { activeCallId: callId, error });
    if (action === CallFooterAccessoryAction.LanguageChangeRetry) {
      void language.retryLanguageChange({ fallbackCurrentLanguageName: current?.name });
    } else if (action === CallFooterAccessoryAction.LanguageChangeApply) {
      applyDetectedLanguage(context).catch(report("language change prompt apply failed"));
    } else if (action === CallFooterAccessoryAction.LanguageChangeRevert) {
      revertLanguageChange(context).catch(report("language change prompt revert failed"));
    }
  };
  return { handleFooterAccessoryPress };
}
