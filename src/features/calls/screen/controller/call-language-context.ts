import { createContext, use } from "react";
import type { CallLanguageControls } from "./use-call-language";

/** The call screen has one: a change that is under way holds off any other. */
export const CallLanguageContext = createContext<CallLanguageControls | null>(null);

export function useCallLanguageContext(): CallLanguageControls {
  const language = use(CallLanguageContext);
  if (!language) {
    throw new Error("useCallLanguageContext must be used inside CallLanguageContext.Provider");
  }
  return language;
}
