/** How the phone rings. */
export interface Ringer {
  isSilent(): boolean;
  /** Plays a sound of the app, named in app.json, again and again, as loud as the phone rings. */
  play(sound: string): void;
  stop(): void;
  /** Vibrates again and again, as for a call: the milliseconds before it, its length, and the pause behind it. */
  buzz(ms: number[]): void;
  stopBuzzing(): void;
}
