// Stub: replaced by its owner.
export function initSentry(_overrides?: object): void {}
