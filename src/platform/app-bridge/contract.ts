/** Every member is synchronous and may throw; callers guard each call. */
export interface MavuAppBridge {
  /** The native side keeps the latest call-service token until it is replaced or cleared with null. */
  setAuthToken(token: string | null): void;
  /**
   * Where offered, the native side asks here for a fresh token, until the token is cleared or null is given. It tells
   * whether the last one was refused.
   */
  setAuthTokenSource?(source: ((wasRefused: boolean) => Promise<string | undefined>) | null): void;
  resetNotificationBadgeCount(): void;
  /** Whether a support-chat push of that key arrived within the last `window` seconds. */
  wasSupportPushDelivered(key: string, window: number): boolean;
  clearSupportPushDelivered(key: string): void;
  /** The named values the process was started with. */
  getLaunchArgs?(): LaunchArgs;
}

export type LaunchArgs = Record<string, unknown>;
