/** Nothing to do on a phone, where the app has no tabs. */
export function followOtherTabs(): void {}
