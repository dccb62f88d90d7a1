/*
 * Turns app state changes and stored facts from the previous run into lifecycle events.
 * `configure` first reads how the last run ended, then compares the stored version with the
 * running one, and only then follows the app state. That order matters, because following the
 * state overwrites the stored foreground flag, and it also puts an install or update ahead of the
 * first opening.
 */
import { appState } from "#/src/platform/app-state";
import { getAppVersion, getBuildNumber } from "#/src/platform/device-info/facts";
import type { AnalyticsClient } from "../client";
import type { AnalyticsPlugin } from "../plugin";
import { getLegacySegmentAppInfo, KeyValueAnalyticsLifecycleStorage } from "../storage";
import type { AnalyticsStorage } from "../traits";

interface AppLifecycleConfig {
  storage: AnalyticsStorage;
  getCurrentState: () => string;
  subscribe: (listener: (state: string) => void) => () => void;
  getAppInfo: () => { version: string; build: string };
  getLegacyAppInfo: () => { source: string } | null;
  trackProbableCrash: boolean;
}

const VERSION_KEY = "version";
const BUILD_KEY = "build";
const IN_FOREGROUND_KEY = "in-foreground";

/** Tracks installs, updates, openings and closings, and runs that ended while the user was looking. */
export class AppLifecyclePlugin implements AnalyticsPlugin {
  readonly name = "app-lifecycle";
  readonly type = "utility";
  private unsubscribe: (() => void) | undefined;

  constructor(private readonly config: AppLifecycleConfig) {}

  configure(client: AnalyticsClient): void {
    const { storage, getCurrentState, subscribe, trackProbableCrash } = this.config;
    const app = this.config.getAppInfo();
    // The flag is still "true" when the last run stopped without a "background" state being
    // recorded. It must be read before `follow` runs below, which writes the flag for this run.
    const diedInForeground = storage.get(IN_FOREGROUND_KEY) === "true";
    if (trackProbableCrash && diedInForeground) void client.track("app_probably_crashed", app);
    this.trackInstallOrUpdate(client, app);

    let inForeground = false;
    // Reports changes between foreground and background, not each state it hears. The sequence
    // "active", "inactive", "active", "background" gives one opening and one closing, since
    // "inactive" matches neither branch.
    const follow = (state: string, fromBackground: boolean) => {
      if (state === "active" && !inForeground) {
        inForeground = true;
        void client.track("app_opened", { ...app, from_background: fromBackground });
      } else if (state === "background" && inForeground) {
        inForeground = false;
        void client.track("app_backgrounded", app);
      }
      // Written at each state heard, so storage holds the latest answer even if the process ends
      // without warning.
      storage.set(IN_FOREGROUND_KEY, String(inForeground));
    };
    // The starting state counts as a fresh opening. If the app starts in the background, no event
    // is sent now and the first "active" comes through the subscription with `from_background`
    // true.
    follow(getCurrentState(), false);
    this.unsubscribe = subscribe((state) => follow(state, true));
  }

  shutdown(): void {
    this.unsubscribe?.();
  }

  private trackInstallOrUpdate(client: AnalyticsClient, app: { version: string; build: string }): void {
    const { storage, getLegacyAppInfo } = this.config;
    const version = storage.get(VERSION_KEY);
    const build = storage.get(BUILD_KEY);
    // Both must match. Stored 1.2 with build 7 against a running 1.2 with build 8 is an update,
    // reported with `previous_version` 1.2 and `previous_build` 7.
    if (version === app.version && build === app.build) return;
    if (version !== null) {
      void client.track("app_updated", { ...app, previous_version: version, previous_build: build });
    } else {
      // With no stored version, traces of the former analytics storage tell an existing user from
      // a new one: found, it is an update with a `previous_source`; otherwise it is an install.
      const former = getLegacyAppInfo();
      if (former) void client.track("app_updated", { ...app, previous_source: former.source });
      else void client.track("app_installed", app);
    }
    // Saved after the comparison, so the next launch of the same version and build returns early.
    storage.set(VERSION_KEY, app.version);
    storage.set(BUILD_KEY, app.build);
  }
}

export const createAppLifecyclePlugin = () =>
  new AppLifecyclePlugin({
    storage: new KeyValueAnalyticsLifecycleStorage(),
    getCurrentState: () => appState.current(),
    subscribe: (listener) => {
      const subscription = appState.onChange(listener);
      return () => subscription.remove();
    },
    getAppInfo: () => ({ version: getAppVersion(), build: getBuildNumber() }),
    getLegacyAppInfo: getLegacySegmentAppInfo,
    trackProbableCrash: true,
  });
