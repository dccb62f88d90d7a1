const isNamed = (error: unknown, name: string) => error instanceof Error && error.name === name;

/** By its name alone, so that any source of addresses may raise one. */
export const isOutsideSelectedCountryError = (error: unknown) =>
  isNamed(error, "AddressOutsideSelectedCountryError");

export const isAbortError = (error: unknown) => isNamed(error, "AbortError");
