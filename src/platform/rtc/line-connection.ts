import { randomUUID } from "#/src/platform/random-uuid";
import {
  LINE_BEAT_MS,
  LINE_PROTOCOL_PREFIX,
  LINE_UNAUTHORIZED,
  type LineAnswer,
  type LineEvent,
  type LineGreeting,
  type LineHello,
  type LineMessage,
  type LineMethod,
  type LineMethods,
  type LinePing,
  type LineReceipt,
  type LineRequest,
} from "./line-protocol";
import type { TokenSource } from "./service-token";

/** Whoever asks hears something by then, or the socket is dead. */
const ANSWER_MS = 3000;
/** A weak network needs long: attempts that end too early would never succeed. */
const OPENING_MS = 10_000;
/** Attempts begin that far apart on average: by chance, so that no rhythm of the network meets them all. */
const RECONNECT_MS = 1000;
const pause = () => RECONNECT_MS * (0.5 + Math.random());
const SLOW_RECONNECT_MS = 15_000;
const GIVE_UP_MS = 15_000;

export class LineError extends Error {
  constructor(
    readonly reason: "network" | "unauthorized" | "refused",
    message: string,
  ) {
    super(message);
  }
}

interface Handlers {
  /** A line that the service doesn't know has no calls. */
  onReady(isKnown: boolean): void;
  onEvent(event: LineEvent): void;
  onLost(): void;
  onBack(): void;
  onGivenUp(): void;
}

type Pending = { message: string; resolve(result: unknown): void; reject(error: Error): void };

/**
 * The phone's end of the line: each request is heeded once, and each event arrives once and in order, over as many
 * sockets as that takes. A phone runs no timers in the background, so that the end of a socket and a change of the
 * network open the next one directly.
 */
export class LineConnection {
  private readonly pending = new Map<number, Pending>();
  private lineId = randomUUID();
  private lastRequest = 0;
  private heard = 0;
  private getToken: TokenSource | null = null;
  private socket: WebSocket | undefined;
  /** Counts the sockets: only the latest is listened to. */
  private attempt = 0;
  private openedAt = 0;
  /** On a slow network an answer may take as long as the opening did. */
  private answerMs = ANSWER_MS;
  private lost = false;
  private givenUp = false;
  private wordDue = Number.POSITIVE_INFINITY;
  private watch: ReturnType<typeof setTimeout> | undefined;
  private patience: ReturnType<typeof setTimeout> | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly url: string,
    private readonly handlers: Handlers,
  ) {}

  /** Opens the line and keeps it open, each time with a token of that moment; null closes it. */
  setTokenSource(getToken: TokenSource | null): void {
    const isOpen = this.getToken !== null && !this.lost;
    this.getToken = getToken;
    if (!getToken) this.close();
    else if (!isOpen) void this.open();
  }

  /** For a call that is placed before the app has said where tokens come from. */
  offerToken(token: string): void {
    if (!this.getToken) this.setTokenSource(async () => token);
  }

  /** Outlasts a break of the connection; fails only once the line is given up. */
  request<Method extends LineMethod>(
    method: Method,
    params: Parameters<LineMethods[Method]>[0],
  ): Promise<ReturnType<LineMethods[Method]>> {
    const id = ++this.lastRequest;
    const message = JSON.stringify({ id, method, params } satisfies LineRequest);
    return new Promise((resolve, reject) => {
      if (!this.getToken) throw new LineError("unauthorized", "No call-service token");
      this.pending.set(id, { message, resolve: resolve as Pending["resolve"], reject });
      if (this.socket?.readyState === 1) {
        this.socket.send(message);
        this.expectWord(this.answerMs);
      } else if (this.givenUp && this.retry) void this.open();
    });
  }

  /** A phone on another network has lost its socket, though nobody tells it so. */
  changeNetwork(): void {
    if (!this.getToken) return;
    if (this.lost) void this.open();
    else this.lose({ retryMs: 0 });
  }

  /** Breaks the connection as a tunnel would. */
  drop(ms: number): void {
    this.lose({ retryMs: ms });
  }

  private async open(): Promise<void> {
    this.leave();
    const attempt = this.attempt;
    const isLatest = () => attempt === this.attempt;
    this.openedAt = Date.now();
    this.expectWord(OPENING_MS);
    const token = await this.getToken?.().catch(() => undefined);
    if (!isLatest()) return;
    if (!token) return this.lose();
    const socket = new WebSocket(this.url, [LINE_PROTOCOL_PREFIX + token]);
    this.socket = socket;
    socket.onopen = () => {
      // A phone can't call off a socket that is still opening.
      if (!isLatest()) return socket.close();
      this.wordDue = Number.POSITIVE_INFINITY;
      this.expectWord(OPENING_MS);
      socket.send(JSON.stringify({ line: this.lineId, heard: this.heard } satisfies LineHello));
      for (const { message } of this.pending.values()) socket.send(message);
    };
    socket.onmessage = ({ data }) => {
      if (isLatest()) this.receive(socket, JSON.parse(String(data)));
    };
    socket.onclose = ({ code }) => {
      if (isLatest()) this.lose({ isRefused: code === LINE_UNAUTHORIZED });
    };
  }

  private receive(socket: WebSocket, message: LineMessage | LineGreeting | LinePing): void {
    this.wordDue = Number.POSITIVE_INFINITY;
    this.expectWord(("ping" in message ? message.ping : LINE_BEAT_MS) + ANSWER_MS);
    if ("ping" in message) socket.send(JSON.stringify({ heard: this.heard } satisfies LineReceipt));
    if ("ready" in message) this.greeted(message.ready);
    if (!("n" in message) || message.n <= this.heard) return;
    this.heard = message.n;
    if ("event" in message) this.handlers.onEvent(message);
    else this.answered(message);
  }

  private greeted(isKnown: boolean): void {
    clearTimeout(this.patience);
    this.answerMs = Math.max(ANSWER_MS, Date.now() - this.openedAt);
    this.handlers.onReady(isKnown);
    if (this.lost && !this.givenUp) this.handlers.onBack();
    this.lost = false;
    this.givenUp = false;
  }

  private answered({ id, error, result }: LineAnswer): void {
    const request = this.pending.get(id);
    this.pending.delete(id);
    if (error === undefined) request?.resolve(result);
    else request?.reject(new LineError("refused", error));
  }

  /** Without a word by then the socket counts as dead: it wouldn't say so itself. */
  private expectWord(ms: number): void {
    const due = Date.now() + ms;
    if (due >= this.wordDue) return;
    this.wordDue = due;
    clearTimeout(this.watch);
    this.watch = setTimeout(() => this.lose(), ms);
  }

  private lose({ isRefused = false, retryMs = this.openedAt + pause() - Date.now() } = {}): void {
    this.leave();
    if (!this.lost) {
      this.lost = true;
      this.patience = setTimeout(() => this.giveUp("network"), GIVE_UP_MS);
      this.handlers.onLost();
    }
    if (isRefused || this.givenUp) this.giveUp(isRefused ? "unauthorized" : "network");
    const wait = this.givenUp ? SLOW_RECONNECT_MS : retryMs;
    if (wait <= 0) void this.open();
    else this.retry = setTimeout(() => void this.open(), wait);
  }

  private giveUp(reason: "network" | "unauthorized"): void {
    clearTimeout(this.patience);
    if (!this.givenUp) this.handlers.onGivenUp();
    this.givenUp = true;
    this.forget(reason);
  }

  private close(): void {
    this.leave();
    clearTimeout(this.patience);
    this.lost = false;
    this.givenUp = false;
    this.forget("network");
  }

  /** The next socket brings a new line; the service ends the calls of the old one. */
  private forget(reason: "network" | "unauthorized"): void {
    this.lineId = randomUUID();
    for (const { reject } of this.pending.values()) reject(new LineError(reason, "The line is lost"));
    this.pending.clear();
  }

  private leave(): void {
    this.attempt += 1;
    this.socket?.close();
    this.socket = undefined;
    this.wordDue = Number.POSITIVE_INFINITY;
    clearTimeout(this.watch);
    clearTimeout(this.retry);
    this.retry = undefined;
  }
}
