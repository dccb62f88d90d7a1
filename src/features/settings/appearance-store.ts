import { create } from "zustand";
import { persist } from "zustand/middleware";
import type { ThemePreference } from "#/src/design-system/theme";
import { withDevtools } from "#/src/foundation/debug";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

interface AppearanceState {
  preference: ThemePreference;
}

export const useAppearanceStore = create<AppearanceState>()(
  persist(
    withDevtools((): AppearanceState => ({ preference: "system" }), { name: "AppearanceStore" }),
    {
      name: "mavu.store.appearance",
      storage: createLazyJSONStorage<AppearanceState>(),
      merge: mergeStored,
      partialize: ({ preference }) => ({ preference }),
    },
  ),
);

export const appearanceActions = {
  setPreference: (preference: ThemePreference) => useAppearanceStore.setState({ preference }),
};

resetStoreAtSignOut("appearance", useAppearanceStore);
