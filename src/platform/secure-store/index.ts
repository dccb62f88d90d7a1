import { getItemAsync } from "expo-secure-store";
import type { SecureStore } from "./contract";

export const secureStore: SecureStore = { getItem: (key) => getItemAsync(key) };
