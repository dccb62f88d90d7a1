// Stub: replaced by its owner.
export const CALL_MORE_OPTIONS_ROUTER = {};
