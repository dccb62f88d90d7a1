import { getStringAsync, setStringAsync } from "expo-clipboard";

export const clipboard = {
  /** Empty when there is no text; rejects when the phone doesn't let the app read. */
  read: (): Promise<string> => getStringAsync(),
  /** Rejects when nothing was copied. */
  async write(text: string): Promise<void> {
    if (!(await setStringAsync(text))) throw new Error("The clipboard took no text");
  },
};
