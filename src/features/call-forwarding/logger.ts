import { getLogger } from "#/src/foundation/logger";

export const logger = getLogger("call-forwarding");
