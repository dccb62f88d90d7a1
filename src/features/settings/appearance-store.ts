import type { ThemePreference } from "#/src/design-system/theme";
import { createKeptStore } from "#/src/foundation/storage/kept-store";

interface AppearanceState {
  preference: ThemePreference;
}

export const useAppearanceStore = createKeptStore<AppearanceState>("appearance", () => ({
  preference: "system",
}));

export const appearanceActions = {
  setPreference: (preference: ThemePreference) => useAppearanceStore.setState({ preference }),
};
