import { crashReporter } from "#/src/platform/crash-reporter";
import { remoteLog } from "#/src/platform/remote-log";
import type { LogTransport } from "./core";

export const ConsoleTransport: LogTransport = {
  write: ({ severity, message, context: { tag, ...context } }) =>
    console[severity](tag ? `[${tag}] ${message}` : message, context),
};

export const DatadogTransport: LogTransport = { minimum: "info", write: (record) => remoteLog.write(record) };

export const SentryBridgeTransport: LogTransport = {
  minimum: "info",
  write: (record) => crashReporter.log(record),
};
