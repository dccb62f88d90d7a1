import { getLogger } from "#/src/foundation/logger";

export const logger = getLogger("voicemail");
