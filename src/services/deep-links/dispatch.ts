// Stub: replaced by its owner.
export function dispatch(_rawUrl: string, _options: { source: string; bypassAuthGate?: boolean }): void {}
export function useLinkHandler(): void {}
