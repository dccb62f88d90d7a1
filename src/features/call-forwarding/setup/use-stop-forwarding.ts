/*
 * Has the carrier run its disable code, waits for the return wait to finish, then lets the backend
 * check the result. The three answers tell a code that never started from a stop that could not be
 * confirmed.
 */
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import type { CallForwardingCarrier } from "#/src/services/call-forwarding/carrier";
import { runCallForwardingAction } from "#/src/services/call-forwarding/run-call-forwarding-action";
import { useForwardingBackend } from "../verification/use-forwarding-backend";
import { runCallForwardingVerification } from "../verification/verification";
import { createAndroidCdmaCarrierCallReturnWait } from "./carrier-call-return-wait";

/** For screens outside this flow: has the carrier stop the forwarding, and checks that it has. */
export function useStopForwarding() {
  const backend = useForwardingBackend();
  const isMounted = useIsMounted();

  return async (carrier: CallForwardingCarrier): Promise<"not-called" | "unconfirmed" | "stopped"> => {
    const returnWait = createAndroidCdmaCarrierCallReturnWait(carrier);
    if (!(await runCallForwardingAction(carrier, "disable"))) {
      // Nothing was started, so the wait made beforehand is given up.
      returnWait.cancel();
      return "not-called";
    }
    returnWait.start();
    await returnWait.wait;
    // The ref is read at each call, so the check notices an unmount that happens while it runs.
    const context = { ...backend, isActive: () => isMounted.current };
    return (await runCallForwardingVerification(context, "disable")) ? "stopped" : "unconfirmed";
  };
}
