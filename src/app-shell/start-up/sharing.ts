import { analytics } from "#/src/analytics/analytics";
import { getLogger } from "../logger";
import { configureSharing } from "../sharing";
import { shareSheetAdapter } from "../sharing/share-sheet-adapter";

configureSharing({
  logger: getLogger("sharing"),
  analytics: { trackShareInitiated: (properties) => void analytics.track("share_initiated", properties) },
  adapter: shareSheetAdapter,
});
