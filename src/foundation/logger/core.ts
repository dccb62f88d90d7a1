/*
 * Builds loggers that share one write function, one minimum and one list of transports, and differ
 * in their context. A call merges what the logger inherits, its own entries and the call's
 * details, in this order, so the nearest value of a key wins. A record below the minimum is
 * dropped before the context is filtered or a transport is asked.
 */
import type { LogRecord, Severity } from "#/src/platform/remote-log";

export type LogContext = Record<string, unknown>;
type Write = (message: string, context?: LogContext) => void;

export interface Logger {
  debug: Write;
  info: Write;
  warn: Write;
  error: Write;
  child(context: LogContext): Logger;
  setContext(entries: LogContext): void;
  clearContext(keys: string[]): void;
}

export interface LogTransport {
  minimum?: Severity;
  write(record: LogRecord): void;
}

interface LoggerSettings {
  context: LogContext;
  minimum: Severity;
  transports: readonly LogTransport[];
}

const ORDER: readonly Severity[] = ["debug", "info", "warn", "error"];
const reaches = (severity: Severity, minimum: Severity) => ORDER.indexOf(severity) >= ORDER.indexOf(minimum);

export function createLogger({ context, minimum, transports }: LoggerSettings): Logger {
  const write = (severity: Severity, message: string, all: LogContext, details?: LogContext) => {
    if (!reaches(severity, minimum)) return;
    // Cleared keys are still in the merge as undefined; they are taken out here, so that no
    // transport receives them.
    const present = Object.entries(all).filter(([, value]) => value !== undefined);
    const record: LogRecord = { severity, message, context: Object.fromEntries(present), details };
    for (const transport of transports) {
      if (transport.minimum && !reaches(severity, transport.minimum)) continue;
      try {
        transport.write(record);
      } catch {
        // Callers log in the middle of their own failures: a broken transport must not add one.
      }
    }
  };

  /** A child sees what is later set on its parent, so the current screen and user are on every record. */
  const build = (inherited: () => LogContext, entries: LogContext): Logger => {
    // A copy, because setContext and clearContext change it and the caller's object must stay as
    // it was.
    const own = { ...entries };
    const current = () => ({ ...inherited(), ...own });
    const at =
      (severity: Severity): Write =>
      (message, details) =>
        write(severity, message, { ...current(), ...details }, details);
    return {
      debug: at("debug"),
      info: at("info"),
      warn: at("warn"),
      error: at("error"),
      child: (more) => build(current, more),
      setContext: (more) => void Object.assign(own, more),
      clearContext: (keys) => {
        // Deleting the key would let a value inherited from the parent show through again;
        // undefined hides it.
        for (const key of keys) own[key] = undefined;
      },
    };
  };

  return build(() => ({}), context);
}
