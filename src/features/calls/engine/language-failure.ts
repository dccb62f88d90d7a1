import { t } from "@lingui/core/macro";
import { isContinuousFailure, LANGUAGE_FAILURE_PREFIX } from "./language-failure-times";
import { getEntry } from "./selectors";
import { callActions } from "./store";
import {
  type CallFooterAccessory,
  CallFooterAccessoryAction,
  CallFooterAccessoryId,
  type CallLanguageTarget,
} from "./types";

const RETRY_NOTICE_MS = 20_000;
const FINAL_NOTICE_MS = 5_000;

/** "English" for "English (US)". */
export const conciseLanguageName = (name: string): string => name.replace(/\s*\([^()]*\)\s*$/, "");

function retryNotice(displayLanguageName: string): CallFooterAccessory {
  return {
    id: CallFooterAccessoryId.LanguageChangeFailed,
    icon: "translate",
    text: t`Couldn't switch to ${displayLanguageName}.`,
    action: CallFooterAccessoryAction.LanguageChangeRetry,
    actionLabel: t`Try again`,
    dismissAfterMs: RETRY_NOTICE_MS,
  };
}

function finalNotice(displayLanguageName: string): CallFooterAccessory {
  return {
    id: CallFooterAccessoryId.LanguageChangeFailedFinal,
    icon: "translate",
    text: t`Couldn't switch. Continuing in ${displayLanguageName}`,
    dismissAfterMs: FINAL_NOTICE_MS,
  };
}

/** Offers another try, or gives up when changes keep failing. */
export function handleLanguageChangeFailure({
  callId,
  targetLanguage,
  currentLanguageName,
}: {
  callId: string;
  targetLanguage: CallLanguageTarget;
  currentLanguageName: string;
}): void {
  callActions.recordLanguageFailure(callId);
  const entry = getEntry(callId);
  if (!entry) return;
  const givesUp = isContinuousFailure(entry.languageFailureTimestamps);
  const notice = givesUp
    ? finalNotice(conciseLanguageName(currentLanguageName))
    : retryNotice(conciseLanguageName(targetLanguage.name));
  const others = entry.footerAccessories.filter(({ id }) => !id.startsWith(LANGUAGE_FAILURE_PREFIX));
  callActions.updateCall(callId, {
    footerAccessories: [...others, notice],
    pendingLanguageRetry: givesUp ? null : targetLanguage,
  });
}
