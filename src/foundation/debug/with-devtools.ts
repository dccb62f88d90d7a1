/** Carries a store's label for a developer's store inspector; the store itself stays as it is. */
export function withDevtools<Initializer>(initializer: Initializer, _options: { name: string }): Initializer {
  return initializer;
}
