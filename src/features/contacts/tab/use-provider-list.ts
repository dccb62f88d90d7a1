/*
 * Turns the service providers query into list rows and one status for the tab. A debug mock is
 * answered first; otherwise the rows are built from the data and the current quarter hour, and the
 * query's flags matter only when there are no rows.
 */
import { useServiceProviders } from "#/src/api/queries/service-providers";
import type { ServiceProvider } from "#/src/api/types";
import { useDebugOverrides } from "#/src/foundation/debug";
import { useQuarterHour } from "#/src/foundation/times/passing-time";
import type { ProviderListItem } from "../list-view/contract";
import { formatForDisplay, mapToListItems } from "../service-provider/provider-facts";

type ProviderListStatus = "loading" | "ready" | "error";

/**
 * Constants keep the same reference between renders, which a new [] each time would not.
 */
const NO_ROWS: ProviderListItem[] = [];
const NO_PROVIDERS: ServiceProvider[] = [];
const MOCKED_STATUSES: Record<string, ProviderListStatus> = { Loading: "loading", Error: "error" };

/** The rows of the service directory. An earlier answer is shown even while a new request runs or after it failed. */
export function useProviderList(): { items: ProviderListItem[]; status: ProviderListStatus } {
  const { providerListMock } = useDebugOverrides("contacts");
  const { data = NO_PROVIDERS, isPending, isPlaceholderData, isFetching, isError } = useServiceProviders();
  const now = useQuarterHour();
  // With no mock set, the text "undefined" finds no entry and the real data is used.
  const mocked = MOCKED_STATUSES[String(providerListMock)];
  if (mocked) return { items: NO_ROWS, status: mocked };
  const items = mapToListItems(data, formatForDisplay, new Date(now));
  if (items.length > 0) return { items, status: "ready" };
  if (isPending || (isPlaceholderData && isFetching)) return { items, status: "loading" };
  // A successful answer without providers is "ready" with zero rows, not an error.
  return { items, status: isError ? "error" : "ready" };
}
