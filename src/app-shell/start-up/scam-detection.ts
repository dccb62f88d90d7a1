import { analytics } from "#/src/analytics/analytics";
import { APP_ENV } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { configureScamDetection } from "#/src/services/device/scam-detection-config";

configureScamDetection({
  env: APP_ENV,
  isE2E: false,
  logger: getLogger("scam-detection"),
  analytics: { trackBlocked: (props) => void analytics.track("scam_detection_blocked", props) },
});
