import { getLogger } from "#/src/app-shell/logger";

export const logger = getLogger("call-ended");
