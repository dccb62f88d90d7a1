// Stub: replaced by its owner.
export const UserIdentitySync = () => null;
