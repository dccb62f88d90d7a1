import { createReturnWait, type ReturnWait } from "#/src/platform/app-state/return-wait";
import type { CallForwardingCarrier } from "#/src/services/call-forwarding/carrier";

export type { ReturnWait };

const NOTHING_TO_WAIT_FOR: ReturnWait = { start() {}, cancel() {}, wait: Promise.resolve() };

/** A "gsm" code has been answered by the network already; a "cdma" code is a call, from which the user comes back. */
export const createAndroidCdmaCarrierCallReturnWait = ({
  flow,
}: Pick<CallForwardingCarrier, "flow">): ReturnWait =>
  flow === "cdma" ? createReturnWait() : NOTHING_TO_WAIT_FOR;
