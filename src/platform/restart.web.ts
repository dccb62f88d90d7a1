export const restart = (): void => globalThis.location.replace("/");
