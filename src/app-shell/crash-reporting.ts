import Constants, { ExecutionEnvironment } from "expo-constants";
import { APP_ENV } from "#/src/foundation/environment";
import { type CrashReportingOptions, crashReporter as Sentry } from "#/src/platform/crash-reporter";

export { Sentry };

/** False in Expo Go, which runs many apps in one process: the frames measured there may be another app's. */
const isOwnProcess = Constants.executionEnvironment !== ExecutionEnvironment.StoreClient;

export const navigationIntegration = Sentry.reactNavigationIntegration({
  enableTimeToInitialDisplay: isOwnProcess,
});

export function initSentry(overrides?: Partial<CrashReportingOptions>): void {
  Sentry.init({
    dsn: process.env.EXPO_PUBLIC_CRASH_REPORTING_DSN ?? "",
    environment: APP_ENV,
    enabled: true,
    sendDefaultPii: APP_ENV !== "production",
    tracesSampleRate: 0.2,
    profilesSampleRate: 0.1,
    enableNativeFramesTracking: isOwnProcess,
    enableLogs: true,
    enableAnrFingerprinting: true,
    enableTombstone: true,
    attachScreenshot: false,
    replaysSessionSampleRate: 0,
    replaysOnErrorSampleRate: 0,
    integrations: [navigationIntegration, Sentry.breadcrumbsIntegration({ console: false })],
    ...overrides,
  });
}
