import { useSyncExternalStore } from "react";
import { getFlags, getPanels, subscribe } from "#/src/foundation/debug";

export const usePanels = () => useSyncExternalStore(subscribe, getPanels, getPanels);
export const useFlags = () => useSyncExternalStore(subscribe, getFlags, getFlags);
