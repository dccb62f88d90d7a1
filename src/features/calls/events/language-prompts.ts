import { t } from "@lingui/core/macro";
import { conciseLanguageName } from "../engine/language-failure";
import { getEntry } from "../engine/selectors";
import { callActions } from "../engine/store";
import {
  type CallEntry,
  type CallFooterAccessory,
  CallFooterAccessoryAction,
  CallFooterAccessoryId,
  type CallLanguageTarget,
} from "../engine/types";

const PROMPT_MS = 30_000;

type Languages = Pick<CallEntry, "detectedLanguage" | "revertLanguage">;

const isLanguageChangePromptAccessoryId = (id: CallFooterAccessoryId): boolean =>
  id === CallFooterAccessoryId.LanguageChangePrompt || id === CallFooterAccessoryId.LanguageChangeRevert;

function detectedPrompt({ name }: CallLanguageTarget): CallFooterAccessory {
  const displayLanguageName = conciseLanguageName(name);
  return {
    id: CallFooterAccessoryId.LanguageChangePrompt,
    action: CallFooterAccessoryAction.LanguageChangeApply,
    text: t`${displayLanguageName} detected. Tap to switch`,
    icon: "translate",
    textWeight: "normal",
    tone: "accent",
    dismissAfterMs: PROMPT_MS,
  };
}

function revertPrompt({ name }: CallLanguageTarget): CallFooterAccessory {
  const displayLanguageName = conciseLanguageName(name);
  return {
    id: CallFooterAccessoryId.LanguageChangeRevert,
    action: CallFooterAccessoryAction.LanguageChangeRevert,
    text: t`Switch back to ${displayLanguageName}`,
    icon: "translate",
    textWeight: "bold",
    tone: "default",
    dismissAfterMs: PROMPT_MS,
  };
}

/** One language prompt at a time, after the other notices; a language just heard matters more than the way back. */
function nextAccessoryList(
  accessories: readonly CallFooterAccessory[],
  { detectedLanguage, revertLanguage }: Languages,
): CallFooterAccessory[] {
  const others = accessories.filter(({ id }) => !isLanguageChangePromptAccessoryId(id));
  if (detectedLanguage) return [...others, detectedPrompt(detectedLanguage)];
  return revertLanguage ? [...others, revertPrompt(revertLanguage)] : others;
}

export function showDetectedLanguagePrompt(callId: string, detectedLanguage: CallLanguageTarget): void {
  const entry = getEntry(callId);
  if (!entry) return;
  callActions.updateCall(callId, {
    detectedLanguage,
    footerAccessories: nextAccessoryList(entry.footerAccessories, { ...entry, detectedLanguage }),
    uncertainCaptionsSince: entry.uncertainCaptionsSince ?? Date.now(),
  });
}

/** Offers the way back after a switch; it waits while another language is being offered. */
export function showLanguageChangeRevertPrompt(callId: string, revertLanguage: CallLanguageTarget): void {
  const entry = getEntry(callId);
  if (!entry) return;
  const { detectedLanguage, footerAccessories } = entry;
  callActions.updateCall(callId, {
    revertLanguage,
    // A new prompt would start its time again.
    footerAccessories: detectedLanguage
      ? footerAccessories
      : nextAccessoryList(footerAccessories, { detectedLanguage, revertLanguage }),
  });
}

/** Withdraws the offer; with a `languageId`, only if it is for that language. */
export function clearDetectedLanguagePrompt(callId: string, languageId?: string): void {
  const entry = getEntry(callId);
  if (!entry?.detectedLanguage || (languageId && entry.detectedLanguage.id !== languageId)) return;
  const detectedLanguage = null;
  callActions.updateCall(callId, {
    detectedLanguage,
    footerAccessories: nextAccessoryList(entry.footerAccessories, { ...entry, detectedLanguage }),
    uncertainCaptionsSince: null,
  });
}

export function clearRevertLanguagePrompt(callId: string, languageId?: string): void {
  const entry = getEntry(callId);
  if (!entry?.revertLanguage || (languageId && entry.revertLanguage.id !== languageId)) return;
  const revertLanguage = null;
  callActions.updateCall(callId, {
    revertLanguage,
    footerAccessories: nextAccessoryList(entry.footerAccessories, { ...entry, revertLanguage }),
  });
}

/** After a language was chosen by hand, nothing is left to offer. */
export function clearLanguageChangePrompt(callId: string): void {
  const entry = getEntry(callId);
  if (!entry) return;
  const languages = { detectedLanguage: null, revertLanguage: null };
  callActions.updateCall(callId, {
    ...languages,
    footerAccessories: nextAccessoryList(entry.footerAccessories, languages),
    uncertainCaptionsSince: null,
  });
}
