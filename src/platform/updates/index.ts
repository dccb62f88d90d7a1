import {
  checkForUpdateAsync,
  fetchUpdateAsync,
  isEnabled,
  reloadAsync,
  useUpdates as useServiceState,
} from "expo-updates";
import type { Updates, UpdatesState } from "./contract";

export const updates: Updates = {
  isEnabled,
  check: checkForUpdateAsync,
  download: fetchUpdateAsync,
  reload: () => reloadAsync(),
};

export const useUpdates = (): UpdatesState => useServiceState();
