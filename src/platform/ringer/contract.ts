/** How the phone rings. */
export interface Ringer {
  isSilent(): boolean;
  /** Plays a sound of the app, named in app.json, again and again, as loud as the phone rings. */
  play(sound: string): void;
  stop(): void;
}
