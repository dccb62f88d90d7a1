// Stub: replaced by its owner.
export const CallMoreOptionsSheet = () => null;
