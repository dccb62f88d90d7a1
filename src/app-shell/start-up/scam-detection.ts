import { analytics } from "#/src/analytics/analytics";
import { configureScamDetection } from "#/src/services/device/scam-detection-config";
import { APP_ENV } from "../environment";
import { getLogger } from "../logger";

configureScamDetection({
  env: APP_ENV,
  isE2E: false,
  logger: getLogger("scam-detection"),
  analytics: { trackBlocked: (props) => void analytics.track("scam_detection_blocked", props) },
});
