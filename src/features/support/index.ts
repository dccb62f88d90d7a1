// Stub: replaced by its owner.
export function useAppHeartbeatEventHandlers(): void {}
