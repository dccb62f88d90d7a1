export const deviceRegion = (): string =>
  new Intl.Locale(globalThis.navigator?.language || "en-US").region ?? "";
