import { createContext, use } from "react";
import type { CallLanguageControls } from "./use-call-language";

/** Shared by the whole call screen, so that only one change of the language runs at a time. */
export const CallLanguageContext = createContext<CallLanguageControls | null>(null);

export function useCallLanguageContext(): CallLanguageControls {
  const language = use(CallLanguageContext);
  if (!language) {
    throw new Error("useCallLanguageContext must be used inside CallLanguageContext.Provider");
  }
  return language;
}
