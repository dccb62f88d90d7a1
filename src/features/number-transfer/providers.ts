export interface Provider {
  /** Shown, and sent. */
  name: string;
  testID: string;
}

/** Whom a number can be registered with before it comes to Mavu. */
export const PROVIDERS: readonly Provider[] = [
  { name: "T-Mobile", testID: "default-provider::option-t-mobile" },
  { name: "Innocaption", testID: "default-provider::option-innocaption" },
];
