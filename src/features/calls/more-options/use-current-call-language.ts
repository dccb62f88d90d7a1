import { useSettings } from "#/src/api/queries/settings";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";

/** The tag of the language chosen during the call, else of the user's own. */
export function useCurrentCallLanguage(): string | undefined {
  const chosen = useCallStore((state) => selectActiveCall(state)?.languageOverride);
  const usual = useSettings((settings) => settings.speech_to_text).data;
  return chosen ?? usual ?? undefined;
}
