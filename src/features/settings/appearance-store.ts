import { create } from "zustand";
import { persist } from "zustand/middleware";
import { createLazyJSONStorage } from "#/src/app-shell/store-storage";
import type { ThemePreference } from "#/src/design-system/theme";

interface AppearanceState {
  preference: ThemePreference;
}

export const useAppearanceStore = create<AppearanceState>()(
  persist(() => ({ preference: "system" as ThemePreference }), {
    name: "mavu.store.appearance",
    storage: createLazyJSONStorage<AppearanceState>(),
    partialize: ({ preference }) => ({ preference }),
  }),
);
