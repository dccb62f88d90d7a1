import type { ComponentType } from "react";
import type { LogRecord } from "../remote-log";

export interface CrashReporter {
  /** Starts the reporting. */
  init(options: object): void;
  /** The app's root component, watched for crashes. */
  wrap<Props extends object>(root: ComponentType<Props>): ComponentType<Props>;
  setUser(user: { id: string; email?: string } | null): void;
  log(record: LogRecord): void;
  navigationIntegration: { registerNavigationContainer(container: unknown): void };
}
