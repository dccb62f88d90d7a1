// Stub: replaced by its owner.
/** Loading this module runs the one-time import. */
export function importLegacyPreferencesIfNeeded(): void {}
