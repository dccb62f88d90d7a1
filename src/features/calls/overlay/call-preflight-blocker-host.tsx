// Stub: replaced by its owner.
export const CallPreflightBlockerHost = () => null;
