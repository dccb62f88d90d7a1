// Stub: replaced by its owner.
export const setBadgeCountAsync = async (_count: number): Promise<unknown> => true;
export const getDevicePushTokenAsync = async (): Promise<{ data: unknown }> => ({
  data: "stand-in-push-token",
});
