// Stub: replaced by its owner.
export const ScreenTracker = () => null;
