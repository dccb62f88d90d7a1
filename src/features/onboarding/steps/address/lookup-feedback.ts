import type { AddressLookupController } from "#/src/features/address";

export type Lookup = Pick<AddressLookupController, "state" | "derived">;
type ErrorKind = NonNullable<Lookup["state"]["errorKind"]>;

/** What went wrong in finding the address, for the card under the fields. */
export interface LookupFeedback {
  kind: ErrorKind;
  message: string;
  offersSupport: boolean;
}

/** Tells a failed search from a failed save, which is told of right under the field. */
const isAboutSearch = (kind: ErrorKind | null) => kind === "lookup" || kind === "outside-country";

export function getLookupFeedback({ state, derived }: Lookup): LookupFeedback | null {
  const { error, errorKind, submitErrorKind } = state;
  const { inlineSubmitError, streetNumberRecoveryError, showSupportCta } = derived;
  if (error) return { kind: errorKind ?? "default", message: error, offersSupport: showSupportCta };
  if (!submitErrorKind || !isAboutSearch(submitErrorKind)) return null;
  if (inlineSubmitError) {
    return { kind: submitErrorKind, message: inlineSubmitError, offersSupport: showSupportCta };
  }
  return streetNumberRecoveryError
    ? { kind: submitErrorKind, message: streetNumberRecoveryError, offersSupport: false }
    : null;
}

/** The errors that stand under the two fields. */
export function getFieldErrors({ state, derived }: Lookup) {
  const isInCard = isAboutSearch(state.submitErrorKind);
  return {
    street: isInCard ? null : derived.inlineSubmitError,
    streetNumber: isInCard ? null : derived.streetNumberRecoveryError,
  };
}
