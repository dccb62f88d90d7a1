// Stub: replaced by its owner.
export const CallOverlay = () => null;
