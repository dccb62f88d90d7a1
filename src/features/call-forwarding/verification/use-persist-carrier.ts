/*
 * Gives callers a function that sends the carrier's names to the backend; without a carrier it
 * does nothing.
 */
import type { CallForwardingCarrier } from "#/src/services/call-forwarding/carrier";
import { useUpdateUserMobileCarrier } from "#/src/services/call-forwarding/use-update-user-mobile-carrier";
import { logger } from "../logger";

/** Remembers the carrier for the next change of the forwarding. Nobody waits for it. */
export function usePersistCarrier(): (carrier: CallForwardingCarrier | null) => void {
  const { mutateAsync: updateCarrier } = useUpdateUserMobileCarrier();
  return (carrier) => {
    if (!carrier) return;
    const { formattedName, name } = carrier;
    // The promise isn't handed back, so a failure has to be caught here or it would surface as an
    // unhandled rejection.
    updateCarrier({ body: { carrier_display_name: formattedName, carrier_name: name } }).catch((error) =>
      logger.warn("call-forwarding carrier persistence failed", { carrier_name: name, error }),
    );
  };
}
