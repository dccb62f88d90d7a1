// Stub: replaced by its owner.
export function useOtaUpdateToast(_options: { enabled: boolean }): void {}
