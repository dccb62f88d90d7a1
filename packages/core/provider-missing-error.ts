/** Thrown by a context accessor that is used outside its provider. */
export class ProviderMissingError extends Error {
  override readonly name = "ProviderMissingError";

  constructor(provider: string) {
    super(`Must be used inside <${provider}>`);
  }
}
