import { getLogger } from "#/src/app-shell/logger";

export const analyticsLogger = getLogger("analytics");
