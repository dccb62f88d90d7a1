// Stub: replaced by its owner.
export const DebugOverlay = () => null;
export const DebugSheet = () => null;
