const isNamed = (error: unknown, name: string) => error instanceof Error && error.name === name;

/** Compares the name, since other sources of addresses may have a class of their own for this error. */
export const isOutsideSelectedCountryError = (error: unknown) =>
  isNamed(error, "AddressOutsideSelectedCountryError");

export const isAbortError = (error: unknown) => isNamed(error, "AbortError");
