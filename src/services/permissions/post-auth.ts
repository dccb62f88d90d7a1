// Stub: replaced by its owner.
export function useEnsurePostAuthPermissions(): void {}
