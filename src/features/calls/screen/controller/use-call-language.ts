import { useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { handleLanguageChangeFailure } from "../../engine/language-failure";
import { LANGUAGE_FAILURE_PREFIX } from "../../engine/language-failure-times";
import { selectActiveCall } from "../../engine/selectors";
import { callActions, useCallStore } from "../../engine/store";
import { generateLanguageChangedMessage } from "../../engine/system-messages";
import type { CallLanguageTarget } from "../../engine/types";

/** "in-flight": another change isn't through yet. "unavailable": there is no call, or nothing to try again. */
type LanguageChangeResult = "applied" | "failed" | "in-flight" | "unavailable";

interface LanguageChangeOptions {
  /** What the call goes on in when the change fails. */
  fallbackCurrentLanguageName?: string;
}

export interface CallLanguageControls {
  changeLanguage(target: CallLanguageTarget, options?: LanguageChangeOptions): Promise<LanguageChangeResult>;
  /** Tries once more what failed last. */
  retryLanguageChange(options?: LanguageChangeOptions): Promise<LanguageChangeResult>;
}

const logger = getLogger("call-language");

export function createLanguageControls(): CallLanguageControls {
  let isChanging = false;

  async function runLanguageChange(
    target: CallLanguageTarget,
    { keepsNotice, fallbackCurrentLanguageName }: LanguageChangeOptions & { keepsNotice: boolean },
  ): Promise<LanguageChangeResult> {
    const state = useCallStore.getState();
    const callId = state.activeCallId;
    if (callId === null) return "unavailable";
    if (isChanging) {
      logger.debug("language change in progress, ignoring");
      return "in-flight";
    }
    const entry = selectActiveCall(state);
    if (!entry) return "unavailable";
    const { languageOverride, footerAccessories } = entry;
    if (languageOverride === target.id) return "applied";

    isChanging = true;
    callActions.updateCall(callId, {
      languageOverride: target.id,
      footerAccessories: keepsNotice
        ? footerAccessories
        : footerAccessories.filter(({ id }) => !id.startsWith(LANGUAGE_FAILURE_PREFIX)),
    });
    try {
      await MavuRtc.changeLanguage(callId, target.id);
    } catch (error) {
      logger.error("changeLanguage failed", { callId, targetId: target.id, error });
      callActions.updateCall(callId, { languageOverride });
      handleLanguageChangeFailure({
        callId,
        targetLanguage: target,
        currentLanguageName: fallbackCurrentLanguageName || "your current language",
      });
      return "failed";
    } finally {
      isChanging = false;
    }
    callActions.clearLanguageFailures(callId);
    callActions.addMessage(callId, generateLanguageChangedMessage(target.name));
    return "applied";
  }

  return {
    changeLanguage: (target, options) => runLanguageChange(target, { ...options, keepsNotice: false }),
    async retryLanguageChange(options) {
      const target = selectActiveCall(useCallStore.getState())?.pendingLanguageRetry;
      return target ? runLanguageChange(target, { ...options, keepsNotice: true }) : "unavailable";
    },
  };
}

export const useCallLanguage = () => useState(createLanguageControls)[0];
