import { analytics } from "#/src/analytics/analytics";
import { getLogger } from "../logger";
import { configureSharing, shareSheetAdapter } from "../sharing";

configureSharing({
  logger: getLogger("sharing"),
  analytics: { trackShareInitiated: (props) => void analytics.track("share_initiated", { ...props }) },
  adapter: shareSheetAdapter,
});
