import {
  channel,
  checkForUpdateAsync,
  fetchUpdateAsync,
  isEmbeddedLaunch,
  isEnabled,
  reloadAsync,
  runtimeVersion,
  updateId,
  useUpdates as useServiceState,
} from "expo-updates";
import type { Updates, UpdatesState } from "./contract";

export const updates: Updates = {
  isEnabled,
  running: { runtimeVersion, isEmbeddedLaunch, updateId, channel },
  check: checkForUpdateAsync,
  download: fetchUpdateAsync,
  reload: () => reloadAsync(),
};

export const useUpdates = (): UpdatesState => useServiceState();
