import { reloadAppAsync } from "expo";

/** Starts the app anew, at its first screen. */
export const restart = (): void => void reloadAppAsync();
