/** A phone has one. */
export function followOtherTabs(): void {}
