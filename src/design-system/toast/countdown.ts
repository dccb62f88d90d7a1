/** The time a toast has left on the screen. */
export class Countdown {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private startedAt: number | undefined;

  constructor(public remaining: number) {}

  start(onEnd: () => void): void {
    this.stop();
    if (this.remaining === Number.POSITIVE_INFINITY) return;
    this.startedAt = Date.now();
    this.timer = setTimeout(onEnd, this.remaining);
  }

  /** Stops and keeps the time that is left. Calling it again changes nothing. */
  hold(): void {
    if (this.startedAt !== undefined) {
      this.remaining = Math.max(0, this.remaining - (Date.now() - this.startedAt));
    }
    this.stop();
  }

  /** Stops; the next start has the time that was last kept. */
  stop(): void {
    clearTimeout(this.timer);
    this.startedAt = undefined;
  }
}
