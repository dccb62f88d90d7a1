export type Severity = "debug" | "info" | "warn" | "error";

export interface LogRecord {
  severity: Severity;
  message: string;
  /** All that is known: of the app, the phone, the screen, the user, and what came with the message. */
  context: Record<string, unknown>;
  /** What came with the message alone. */
  details?: Record<string, unknown>;
}

/** The service that keeps the app's logs. No member throws. */
export interface RemoteLog {
  /** Attributes added to every record. */
  setLogContext(context: Record<string, unknown>): void;
  setUser(id: string, email?: string): void;
  clearUser(): void;
  write(record: LogRecord): void;
}
