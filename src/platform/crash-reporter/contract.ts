import type { ComponentType } from "react";
import type { LogRecord } from "../remote-log";

interface NavigationIntegration {
  registerNavigationContainer(container: unknown): void;
}

export interface CrashReportingOptions {
  dsn: string;
  environment: string;
  enabled: boolean;
  sendDefaultPii: boolean;
  tracesSampleRate: number;
  profilesSampleRate: number;
  enableNativeFramesTracking: boolean;
  enableLogs: boolean;
  enableAnrFingerprinting: boolean;
  enableTombstone: boolean;
  attachScreenshot: boolean;
  replaysSessionSampleRate: number;
  replaysOnErrorSampleRate: number;
  integrations: unknown[];
}

export interface CrashReporter {
  /** Starts the reporting. */
  init(options: CrashReportingOptions): void;
  /** The app's root component, watched for crashes. */
  wrap<Props extends object>(root: ComponentType<Props>): ComponentType<Props>;
  setUser(user: { id: string; email?: string } | null): void;
  log(record: LogRecord): void;
  /** The service's own test of crashes outside the app's code. */
  nativeCrash(): void;
  /** Makes traces of screen changes. */
  reactNavigationIntegration(options: { enableTimeToInitialDisplay: boolean }): NavigationIntegration;
  /** What led up to a crash. */
  breadcrumbsIntegration(options: { console: boolean }): unknown;
}
