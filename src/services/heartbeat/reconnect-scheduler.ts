export interface BackoffOptions {
  initialDelay: number;
  maxDelay: number;
  /** The part by which a delay may lie above or below its base. */
  jitter: number;
}

const DEFAULT_BACKOFF: BackoffOptions = { initialDelay: 100, maxDelay: 30_000, jitter: 0.25 };

/** The wait before a given attempt, counted from 0: it doubles each time up to the longest. */
function calculateBackoff(attempt: number, options: Partial<BackoffOptions> = {}): number {
  const { initialDelay, maxDelay, jitter } = { ...DEFAULT_BACKOFF, ...options };
  const base = Math.min(initialDelay * 2 ** attempt, maxDelay);
  return base * (1 + jitter * (2 * Math.random() - 1));
}

export function createReconnectScheduler(options: Partial<BackoffOptions> = {}) {
  let attempt = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    schedule(callback: () => void): void {
      clearTimeout(timer);
      timer = setTimeout(callback, calculateBackoff(attempt++, options));
    },
    /** The next wait is the shortest again; one that has begun goes on. */
    reset(): void {
      attempt = 0;
    },
    cancel: () => clearTimeout(timer),
  };
}
