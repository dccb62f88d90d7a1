import { getSettingsFromCache } from "#/src/api/queries/settings";
import { getEntry, isActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import { findCallLanguageLabel } from "../languages";
import { clearDetectedLanguagePrompt, showDetectedLanguagePrompt } from "./language-prompts";

/** Where a call is kept: under its own id, or still under the placeholder of the call on screen. */
function findStoreId(callId: string): string | undefined {
  if (getEntry(callId)) return callId;
  const { activeCallId } = useCallStore.getState();
  const isPlaceholder = activeCallId !== null && getEntry(activeCallId)?.callResult.callId === callId;
  return isPlaceholder ? activeCallId : undefined;
}

export function handleLanguageDetectedEvent(callId: string, tag: string): void {
  const storeId = findStoreId(callId);
  const name = findCallLanguageLabel(tag);
  if (!storeId || !isActiveCall(storeId) || !name) return;
  const current = getEntry(storeId)?.languageOverride ?? getSettingsFromCache()?.speech_to_text;
  if (tag !== current) showDetectedLanguagePrompt(storeId, { id: tag, name });
}

export function handleLanguageDetectionClearedEvent(callId: string, tag: string): void {
  const storeId = findStoreId(callId);
  if (storeId && findCallLanguageLabel(tag)) clearDetectedLanguagePrompt(storeId, tag);
}
