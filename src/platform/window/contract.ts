export interface Insets {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

/** The app's window and what the phone's settings say about drawing in it. */
export interface PhoneWindow {
  width: number;
  height: number;
  fontScale: number;
  /** Null while the phone states no preference. */
  colorScheme: "light" | "dark" | null;
  insets: Insets;
  /** The height of the system's status bar, where the phone tells it. */
  statusBarHeight: number | undefined;
  reduceMotion: boolean;
}
