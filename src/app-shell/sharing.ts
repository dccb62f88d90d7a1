// Stub: replaced by its owner.
import type { Logger } from "./logger";

export interface ShareInitiated {
  share_type: string;
  share_target?: string;
  share_result: string;
}

export interface ShareSheetAdapter {
  open(options: object): Promise<{ target?: string }>;
}

export const shareSheetAdapter: ShareSheetAdapter = { open: async () => ({}) };

export function configureSharing(_config: {
  logger: Logger;
  analytics: { trackShareInitiated(props: ShareInitiated): void };
  adapter: ShareSheetAdapter;
}): void {}
