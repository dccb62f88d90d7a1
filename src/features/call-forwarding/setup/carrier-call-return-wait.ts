import { createReturnWait, type ReturnWait } from "#/src/platform/app-state/return-wait";
import type { CallForwardingCarrier } from "#/src/services/call-forwarding/carrier";

export type { ReturnWait };

const NOTHING_TO_WAIT_FOR: ReturnWait = { start() {}, cancel() {}, wait: Promise.resolve() };

/** A code that is asked of the network has its answer already; one that is called has it when the user comes back. */
export const createAndroidCdmaCarrierCallReturnWait = ({
  flow,
}: Pick<CallForwardingCarrier, "flow">): ReturnWait =>
  flow === "cdma" ? createReturnWait() : NOTHING_TO_WAIT_FOR;
