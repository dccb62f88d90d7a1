import dayjs from "dayjs";
import timezone from "dayjs/plugin/timezone";
import utc from "dayjs/plugin/utc";
import { analytics } from "#/src/analytics/analytics";
import { configureFlowStorage } from "#/src/features/onboarding/flow/storage";
import { configureDebugger, isDebuggerEnabled } from "#/src/foundation/debug";
import { APP_ENV } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { configureSharing } from "#/src/foundation/sharing";
import { shareSheetAdapter } from "#/src/foundation/sharing/share-sheet-adapter";
import { configureStoreStorage, storeStorageAdapter } from "#/src/foundation/storage/store-storage";
import { activateLocale, messages } from "#/src/foundation/texts";
import { onReport } from "#/src/platform/report";
import { splash } from "#/src/platform/splash";
import { initializeAppsFlyer } from "#/src/services/attribution/attribution";
import { configureScamDetection } from "#/src/services/device/scam-detection-config";
import { initSentry } from "./crash-reporting";
import "./api-clients";
import "#/src/services/notifications/incoming-calls";
import "#/src/services/notifications/route-notification";
import "#/src/platform/current-presses";
import "#/src/platform/hardware-back";

// Configures the process, once and in this order, before anything renders.
configureStoreStorage(storeStorageAdapter);
configureFlowStorage(storeStorageAdapter);
configureDebugger(APP_ENV !== "production");
onReport(getLogger("phone").info);
dayjs.extend(utc);
dayjs.extend(timezone);
activateLocale("en", messages);
initializeAppsFlyer(analytics);
configureScamDetection({
  env: APP_ENV,
  isE2E: false,
  logger: getLogger("scam-detection"),
  analytics: { trackBlocked: (props) => void analytics.track("scam_detection_blocked", props) },
});
configureSharing({
  logger: getLogger("sharing"),
  analytics: { trackShareInitiated: (properties) => void analytics.track("share_initiated", properties) },
  adapter: shareSheetAdapter,
});
initSentry();

// Panels and flags reach their readers as they are registered, so the first screen doesn't wait for them.
if (process.env.EXPO_PUBLIC_APP_ENV !== "production" && isDebuggerEnabled())
  void import("#/src/features/debug/registration");

splash.preventAutoHide();
splash.setOptions({ duration: 250, fade: true });
