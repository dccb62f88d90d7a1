export interface OngoingCall {
  channelId: string;
  /** Makes the channel: Android ends an app whose service names one that doesn't exist. */
  makeChannel(): Promise<void>;
  title: string;
  body: string;
  endLabel: string;
  end(): void;
}

/** Lets the app go on behind other apps for as long as there is such a call, and tells the user of it. */
export type SetOngoingCall = (call: OngoingCall | undefined) => void;
