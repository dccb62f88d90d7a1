// Stub: replaced by its owner.
export const CallLifecycleManager = () => null;
