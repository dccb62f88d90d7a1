export interface OngoingCall {
  channelId: string;
  /** Makes the channel: Android ends an app whose service names one that doesn't exist. */
  makeChannel(): Promise<void>;
  title: string;
  body: string;
  endLabel: string;
  end(): void;
}

/** Keeps the app running in the background during a call and shows a notification of it, until called without one. */
export type SetOngoingCall = (call: OngoingCall | undefined) => void;
