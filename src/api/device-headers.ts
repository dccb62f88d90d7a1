// Stub: replaced by its owner.
export const getDeviceHeaders = (): Readonly<Record<string, string>> => ({});
