import { LINE_PATIENCE_MS, LINE_PROTOCOL_PREFIX, LINE_UNAUTHORIZED } from "./line-protocol";
import type { TokenSource } from "./service-token";

/** A weak network needs long: attempts that end too early would never succeed. */
const OPENING_MS = 10_000;
/** Attempts begin about a second apart, at random, so that regular dropouts of the network don't hit them all. */
const pause = () => 500 + 1000 * Math.random();
/** Once the calls have been given up, the next connection can wait. */
const SLOW_PAUSE_MS = 15_000;
/** An attempt older than this may have begun without a network and never succeed: `hurry` then starts another one. */
const FRESH_MS = 3000;

interface Handlers {
  /** A new socket is open, and nothing has been sent on it yet. */
  onOpen(): void;
  onMessage(text: string): void;
  /** Called for each socket that is lost or couldn't be opened, with its close code if there is one. */
  onLost(code?: number): void;
}

/**
 * One socket after the other: where the latest breaks or falls silent, the next one opens. A phone runs no timers in
 * the background, so the end of a socket and a change of the network open the next one directly.
 */
export class LastingSocket {
  private getToken: TokenSource | null = null;
  private socket: WebSocket | undefined;
  /** All attempts that may still succeed, and when they began: on a very slow network the first may come late. */
  private readonly opening = new Map<WebSocket, number>();
  /** An earlier one that fell silent. It may only be slow, and counts again if it speaks before the next one is open. */
  private silent: WebSocket | undefined;
  private attempt = 0;
  private wasRefused = false;
  private openedAt = 0;
  private failingSince = 0;
  private wordDue = Number.POSITIVE_INFINITY;
  private watch: ReturnType<typeof setTimeout> | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly url: string,
    private readonly handlers: Handlers,
  ) {}

  get isWanted(): boolean {
    return this.getToken !== null;
  }

  /** How long the latest socket has been there, its opening included. */
  get age(): number {
    return performance.now() - this.openedAt;
  }

  /** Each new socket opens with a fresh token from `getToken`; null closes the connection for good. */
  setTokenSource(getToken: TokenSource | null): void {
    const isOpening = this.isWanted && !this.retry;
    this.getToken = getToken;
    this.failingSince = 0;
    if (!getToken) this.leaveAll();
    else if (!isOpening) void this.open();
  }

  /** Answers whether it could be sent. */
  send(text: string): boolean {
    if (this.socket?.readyState !== 1) return false;
    this.socket.send(text);
    return true;
  }

  /** A socket that receives nothing within `ms` counts as dead: it doesn't notice by itself that a network is gone. */
  expectWord(ms: number): void {
    const due = performance.now() + ms;
    if (due >= this.wordDue) return;
    this.wordDue = due;
    clearTimeout(this.watch);
    this.watch = setTimeout(() => this.doubt(), ms);
  }

  /** Replaces the present socket by a new one and forgets earlier failures. */
  renew(afterMs = 0): void {
    if (!this.isWanted) return;
    this.failingSince = 0;
    const wasOpen = this.socket?.readyState === 1;
    this.leaveAll();
    if (wasOpen) this.handlers.onLost();
    this.openAfter(afterMs);
  }

  dropSilent(): void {
    this.silent?.close();
    this.silent = undefined;
  }

  /** Starts another attempt at once, unless one has just begun. */
  hurry(): void {
    this.failingSince = 0;
    if (this.retry || this.age > FRESH_MS) void this.open();
  }

  private async open(): Promise<void> {
    this.leave();
    if (!this.getToken) return;
    const { attempt } = this;
    this.openedAt = performance.now();
    this.expectWord(OPENING_MS);
    const token = await this.getToken(this.wasRefused).catch(() => undefined);
    if (attempt !== this.attempt) return;
    if (!token) return this.lose();
    const socket = new WebSocket(this.url, [LINE_PROTOCOL_PREFIX + token]);
    this.socket = socket;
    this.opening.set(socket, this.openedAt);
    socket.onopen = () => {
      const openedAt = this.opening.get(socket);
      // This attempt was given up, but a phone can't cancel a socket before it is open.
      if (openedAt === undefined) return socket.close();
      this.opening.delete(socket);
      this.callOff();
      if (socket !== this.socket) this.leave();
      this.socket = socket;
      this.openedAt = openedAt;
      this.dropSilent();
      this.failingSince = 0;
      this.wordDue = Number.POSITIVE_INFINITY;
      this.handlers.onOpen();
    };
    socket.onmessage = ({ data }) => {
      if (socket === this.silent) this.goBack();
      if (socket !== this.socket) return;
      this.wordDue = Number.POSITIVE_INFINITY;
      this.handlers.onMessage(String(data));
    };
    socket.onclose = ({ code }) => {
      this.opening.delete(socket);
      if (socket === this.socket) this.lose(code);
    };
  }

  private doubt(): void {
    if (this.socket?.readyState === 1) {
      this.dropSilent();
      this.silent = this.socket;
      this.socket = undefined;
    }
    this.lose();
  }

  private goBack(): void {
    this.callOff();
    this.leave();
    this.socket = this.silent;
    this.silent = undefined;
    this.failingSince = 0;
  }

  private lose(code?: number): void {
    this.failingSince ||= performance.now();
    const isRefused = code === LINE_UNAUTHORIZED;
    // A first refusal may only mean that the token has expired early, so only a second one in a row counts.
    const isStranger = isRefused && this.wasRefused;
    this.wasRefused = isRefused;
    this.leave();
    this.handlers.onLost(isRefused && !isStranger ? undefined : code);
    const isHopeless = isStranger || performance.now() - this.failingSince >= LINE_PATIENCE_MS;
    this.openAfter(isHopeless ? SLOW_PAUSE_MS : pause() - this.age);
  }

  private openAfter(ms: number): void {
    if (ms > 0) this.retry = setTimeout(() => void this.open(), ms);
    else void this.open();
  }

  private leaveAll(): void {
    this.callOff();
    this.leave();
    this.dropSilent();
  }

  private callOff(): void {
    for (const socket of this.opening.keys()) socket.close();
    this.opening.clear();
  }

  private leave(): void {
    this.attempt += 1;
    if (this.socket?.readyState === 1) this.socket.close();
    this.socket = undefined;
    this.wordDue = Number.POSITIVE_INFINITY;
    clearTimeout(this.watch);
    clearTimeout(this.retry);
    this.retry = undefined;
  }
}
