import { analytics } from "#/src/analytics/analytics";
import { APP_ENV } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { initializeAppsFlyer } from "#/src/services/attribution/attribution";
import { configureScamDetection } from "#/src/services/device/scam-detection-config";

initializeAppsFlyer(analytics);

configureScamDetection({
  env: APP_ENV,
  isE2E: false,
  logger: getLogger("scam-detection"),
  analytics: { trackBlocked: (props) => void analytics.track("scam_detection_blocked", props) },
});
