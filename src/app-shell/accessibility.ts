// Stub: replaced by its owner.
export function useA11y(): void {}
