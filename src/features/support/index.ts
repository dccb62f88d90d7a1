// Unread replies of the support chat are still to come.
export function useAppHeartbeatEventHandlers(): void {}
