import { analytics } from "#/src/analytics/analytics";
import { getLogger } from "#/src/foundation/logger";
import { configureSharing } from "#/src/foundation/sharing";
import { shareSheetAdapter } from "#/src/foundation/sharing/share-sheet-adapter";

configureSharing({
  logger: getLogger("sharing"),
  analytics: { trackShareInitiated: (properties) => void analytics.track("share_initiated", properties) },
  adapter: shareSheetAdapter,
});
