/*
 * Creates the shared root logger with its three transports and hands out tagged children of it.
 * Loading it also gives the device's entries to the remote log's own context.
 */
import { remoteLog } from "#/src/platform/remote-log";
import { getDeviceLogContext, getMavuLogContext } from "./context";
import { createLogger, type Logger } from "./core";
import { ConsoleTransport, DatadogTransport, SentryBridgeTransport } from "./transports";

export type { Logger } from "./core";

/**
 * Taken off the object, so these are called without remoteLog as their `this`.
 */
export const { setLogContext, setUser, clearUser } = remoteLog;

setLogContext(getDeviceLogContext());

export const logger = createLogger({
  context: { ...getMavuLogContext(), ...getDeviceLogContext() },
  minimum: "info",
  transports: [ConsoleTransport, DatadogTransport, SentryBridgeTransport],
});

/** One per module, taken as it loads and tagged with the module's area. */
export const getLogger = (tag: string): Logger => logger.child({ tag });
