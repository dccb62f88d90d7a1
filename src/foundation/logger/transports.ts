/*
 * Hands log records to the console, the remote log and the crash reporter; the last two also set a
 * minimum of their own.
 */
import { crashReporter } from "#/src/platform/crash-reporter";
import { remoteLog } from "#/src/platform/remote-log";
import type { LogTransport } from "./core";

export const ConsoleTransport: LogTransport = {
  // Missing details are left out, so the console doesn't print a trailing "undefined".
  write: ({ severity, message, context: { tag }, details }) =>
    console[severity](tag ? `[${tag}] ${message}` : message, ...(details ? [details] : [])),
};

export const DatadogTransport: LogTransport = { minimum: "info", write: (record) => remoteLog.write(record) };

export const SentryBridgeTransport: LogTransport = {
  minimum: "info",
  write: (record) => crashReporter.log(record),
};
