// Stub: replaced by its owner.
export function useQuickActions(): void {}
