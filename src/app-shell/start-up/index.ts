/** Configures the process, once and in this order, before anything renders. */
import "./store-storage";
import "./debugger";
import "./api-clients";
import "./dates";
import "./catalog";
import "./scam-detection";
import "./sharing";
import "#/src/services/notifications/route-notification";
import "#/src/platform/current-presses";
import "#/src/platform/hardware-back";

import { isDebuggerEnabled } from "#/src/foundation/debug";
import { splash } from "#/src/platform/splash";
import { initSentry } from "../crash-reporting";

initSentry();

// Panels and flags reach their readers as they are registered, so the first screen doesn't wait for them.
if (process.env.EXPO_PUBLIC_APP_ENV !== "production" && isDebuggerEnabled())
  void import("#/src/features/debug/registration");

splash.preventAutoHide();
splash.setOptions({ duration: 250, fade: true });
