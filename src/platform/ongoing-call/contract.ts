export interface OngoingCall {
  channelId: string;
  /** Makes the channel: Android ends an app whose service names one that doesn't exist. */
  makeChannel(): Promise<void>;
  title: string;
  body: string;
  endLabel: string;
  end(): void;
}

/** Lets the app go on behind other apps, and tells the user so, until the answered function is called. */
export type KeepCallGoing = (call: OngoingCall) => () => void;
