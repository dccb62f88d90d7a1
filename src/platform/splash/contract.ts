/** The picture that covers the app from its launch until the first screen is ready. */
export interface Splash {
  preventAutoHide(): void;
  setOptions(options: { duration: number; fade: boolean }): void;
  hide(): void;
}
