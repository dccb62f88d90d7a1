import { wait } from "#/packages/core/wait";
import { isApiError } from "#/src/api/errors";
import { createKeptStore } from "#/src/foundation/storage/kept-store";

interface Place {
  latitude: number;
  longitude: number;
}

interface ReportedPlaceState {
  /** The place last reported for a 911 call. Without one, the service uses the registered address. */
  place: Place | null;
}

const useReportedPlaceStore = createKeptStore<ReportedPlaceState>("reported-place", () => ({ place: null }));

/** Short, so that once the network is back, the place arrives before the user's next call. */
const PAUSE_MS = 3000;
/** Ten minutes. A later 911 call reports its place anew. */
const MOST_REPEATS = 200;

const isRefusal = (error: unknown) => isApiError(error) && error.status < 500;

/** Whether another place was reported last, which the service may still use. */
export function isReportedElsewhere({ latitude, longitude }: Place): boolean {
  const { place } = useReportedPlaceStore.getState();
  return place !== null && (place.latitude !== latitude || place.longitude !== longitude);
}

/**
 * Tells the service where help is needed, and settles with the first attempt. If that fails, the place is sent again
 * in the background until it arrives or another place is reported.
 */
export async function reportPlace(place: Place, send: (place: Place) => Promise<unknown>): Promise<void> {
  useReportedPlaceStore.setState({ place });
  const repeat = async () => {
    for (let count = 0; count < MOST_REPEATS; count++) {
      await wait(PAUSE_MS);
      if (useReportedPlaceStore.getState().place !== place) return;
      try {
        await send(place);
        return;
      } catch (error) {
        if (isRefusal(error)) return;
      }
    }
  };
  try {
    await send(place);
  } catch (error) {
    if (!isRefusal(error)) void repeat();
    throw error;
  }
}
