import { wait } from "#/packages/core/wait";
import { isApiError } from "#/src/api/errors";
import { createKeptStore } from "#/src/foundation/storage/kept-store";

interface Place {
  latitude: number;
  longitude: number;
}

interface ReportedPlaceState {
  /** Where the user last called for help from. Until there is one, the service goes by the registered address. */
  place: Place | null;
}

const useReportedPlaceStore = createKeptStore<ReportedPlaceState>("reported-place", () => ({ place: null }));

/** Short: whoever calls again once the network is back mustn't be ahead of it. */
const PAUSE_MS = 3000;
/** Ten minutes. Whoever hasn't reached help by then calls anew, from the sheet. */
const MOST_REPEATS = 200;

const isRefusal = (error: unknown) => isApiError(error) && error.status < 500;

/** Whether the service may still think of another place than this one. */
export function isReportedElsewhere({ latitude, longitude }: Place): boolean {
  const { place } = useReportedPlaceStore.getState();
  return place !== null && (place.latitude !== latitude || place.longitude !== longitude);
}

/**
 * Tells the service where help is needed, and settles as the first attempt does. A place that didn't arrive is told
 * again while the call is made, until it has, or until another one counts.
 */
export async function reportPlace(place: Place, tell: (place: Place) => Promise<unknown>): Promise<void> {
  useReportedPlaceStore.setState({ place });
  const repeat = async () => {
    for (let count = 0; count < MOST_REPEATS; count++) {
      await wait(PAUSE_MS);
      if (useReportedPlaceStore.getState().place !== place) return;
      try {
        await tell(place);
        return;
      } catch (error) {
        if (isRefusal(error)) return;
      }
    }
  };
  try {
    await tell(place);
  } catch (error) {
    if (!isRefusal(error)) void repeat();
    throw error;
  }
}
