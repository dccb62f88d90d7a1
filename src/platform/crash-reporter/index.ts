import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import type { LogRecord } from "../remote-log";
import type { CrashReporter, CrashReportingOptions } from "./contract";

export type { CrashReporter, CrashReportingOptions } from "./contract";

declare module "../phone" {
  interface PhoneControls {
    crashReporter: {
      options(): CrashReportingOptions | undefined;
      user(): { id: string; email?: string } | null;
      records(): readonly LogRecord[];
    };
  }
}

const KEPT_RECORDS = 100;

let options: CrashReportingOptions | undefined;
let user: { id: string; email?: string } | null = null;
const records: LogRecord[] = [];

if (HAS_PHONE_CONTROLS)
  exposeControls("crashReporter", { options: () => options, user: () => user, records: () => records });

/** Keeps what it is told; a build with an account at the reporting service links its client in here. */
export const crashReporter: CrashReporter = {
  init: (given) => {
    options = given;
  },
  wrap: (root) => root,
  setUser: (next) => {
    user = next;
  },
  log: (record) => {
    if (options && records.push(record) > KEPT_RECORDS) records.shift();
  },
  nativeCrash: () => crashReporter.log({ severity: "error", message: "native crash", context: {} }),
  reactNavigationIntegration: (settings) => ({ ...settings, registerNavigationContainer: () => {} }),
  breadcrumbsIntegration: (settings) => settings,
};
