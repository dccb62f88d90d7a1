/*
 * Offers buttons that send test entries through the scoped logger at four levels, throw an
 * uncaught error or crash the app natively. The log buttons leave the app running, while the two
 * in the danger tone exercise failure paths.
 */
import { getLogger } from "#/src/foundation/logger";
import { crashReporter } from "#/src/platform/crash-reporter";
import { DebugActionButton, DebugPage, DebugSection } from "../kit";

const logger = getLogger("debug-menu");
/**
 * Shared by the info, warn and error entries. The error entry spreads it next to its Error, giving
 * an object with both error and source; the debug entry goes out without it.
 */
const context = { source: "observability-tab" };

/**
 * Thrown straight from the press handler with no catch around it here, so it leaves this code as
 * an uncaught error.
 */
function throwUncaught() {
  throw new Error("debug-menu uncaught error");
}

/** Sends one of each through the app's logs and its crash reports. */
export const DebugObservabilityTab = () => (
  <DebugPage>
    <DebugSection title="Logs" caption="Routes through the scoped logger → Sentry + Datadog transports.">
      <DebugActionButton label="Fire debug log" onPress={() => logger.debug("test debug log")} />
      <DebugActionButton label="Fire info log" onPress={() => logger.info("test info log", context)} />
      <DebugActionButton label="Fire warn log" onPress={() => logger.warn("test warn log", context)} />
      <DebugActionButton
        label="Fire error log (with Error)"
        onPress={() =>
          logger.error("test error log", { error: new Error("debug-menu synthetic error"), ...context })
        }
      />
    </DebugSection>
    <DebugSection
      title="Error capture"
      caption="Exercises app error handling. Logs still route to Sentry + Datadog logs."
    >
      <DebugActionButton tone="danger" label="Throw uncaught error" onPress={throwUncaught} />
      <DebugActionButton
        tone="danger"
        label="Trigger native crash"
        onPress={() => crashReporter.nativeCrash()}
      />
    </DebugSection>
  </DebugPage>
);
