import type { AddressLookupController } from "#/src/features/address";

export type Lookup = Pick<AddressLookupController, "state" | "derived">;
type ErrorKind = NonNullable<Lookup["state"]["errorKind"]>;

/** What went wrong in finding the address, for the card under the fields. */
export interface LookupFeedback {
  kind: ErrorKind;
  message: string;
  offersSupport: boolean;
}

/** Whether the error is about the search. Errors in saving the address are shown right below the field instead. */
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

/** The errors shown below the fields for street and house number. */
export function getFieldErrors({ state, derived }: Lookup) {
  const isInCard = isAboutSearch(state.submitErrorKind);
  return {
    street: isInCard ? null : derived.inlineSubmitError,
    streetNumber: isInCard ? null : derived.streetNumberRecoveryError,
  };
}
