import type { AddressLookupController } from "../lookup/use-address-lookup-controller";

type Lookup = Pick<AddressLookupController, "state" | "derived">;

/** The error to show: screens have one line for all of them. */
export const getLookupError = ({ state, derived }: Lookup): string | null =>
  derived.inlineSubmitError || state.error || derived.streetNumberRecoveryError || null;

/** The typed text that found nothing, for as long as it stands unchanged. */
export function getManualNoResultsQuery({ state, derived }: Lookup): string | null {
  const isShown = !derived.inlineSubmitError && state.suggestionState.mode === "manual";
  const isCurrent = state.emptyManualSuggestionsQuery === state.query.trim();
  return isShown && isCurrent ? state.emptyManualSuggestionsQuery : null;
}
