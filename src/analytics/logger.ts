import { getLogger } from "#/src/foundation/logger";

export const analyticsLogger = getLogger("analytics");
