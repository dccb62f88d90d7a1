type Context = Record<string, unknown>;

export interface Logger {
  debug(message: string, context?: Context): void;
  info(message: string, context?: Context): void;
  warn(message: string, context?: Context): void;
  error(message: string, context?: Context): void;
  child(context: Context): Logger;
  setContext(entries: Context): void;
  clearContext(keys: string[]): void;
}

function createLogger(own: Context): Logger {
  const context = { ...own };
  const write = (severity: "info" | "warn" | "error") => (message: string, details?: Context) =>
    console[severity](message, { ...context, ...details });
  return {
    debug: () => {},
    info: write("info"),
    warn: write("warn"),
    error: write("error"),
    child: (more) => createLogger({ ...context, ...more }),
    setContext: (entries) => void Object.assign(context, entries),
    clearContext: (keys) => {
      for (const key of keys) delete context[key];
    },
  };
}

export const logger = createLogger({});
export const getLogger = (tag: string): Logger => logger.child({ tag });
