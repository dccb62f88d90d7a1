import { randomUUID } from "#/src/platform/random-uuid";
import {
  LINE_PROTOCOL_PREFIX,
  LINE_UNAUTHORIZED,
  type LineAnswer,
  type LineEvent,
  type LineGreeting,
  type LineMethod,
  type LineMethods,
} from "./line-protocol";
import type { TokenSource } from "./service-token";

const RECONNECT_MS = 1000;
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
  onReady(callIds: string[]): void;
  onEvent(event: LineEvent): void;
  onLost(): void;
  onBack(): void;
  onGivenUp(): void;
}

type Pending = { resolve(result: unknown): void; reject(error: Error): void };

/** One socket to the line, opened again when it breaks. The service keeps the calls meanwhile. */
export class LineConnection {
  private readonly lineId = randomUUID();
  private readonly pending = new Map<number, Pending>();
  private socket: WebSocket | undefined;
  private opening: Promise<WebSocket> | undefined;
  private getToken: TokenSource | null = null;
  private lastRequest = 0;
  private lost = false;
  private givenUp = false;
  private patience: ReturnType<typeof setTimeout> | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly url: string,
    private readonly handlers: Handlers,
  ) {}

  /** Opens the line and keeps it open, each time with a token of that moment; null closes it. */
  setTokenSource(getToken: TokenSource | null): void {
    this.getToken = getToken;
    if (getToken) void this.open().catch(() => {});
    else this.close();
  }

  /** For a call that is placed before the app has said where tokens come from. */
  offerToken(token: string): void {
    if (!this.getToken) this.setTokenSource(async () => token);
  }

  async request<Method extends LineMethod>(
    method: Method,
    params: Parameters<LineMethods[Method]>[0],
  ): Promise<ReturnType<LineMethods[Method]>> {
    const socket = await this.open();
    // A closing socket swallows what it is given.
    if (this.socket !== socket) throw new LineError("network", "The line is lost");
    const id = ++this.lastRequest;
    return new Promise((resolve, reject) => {
      this.pending.set(id, { resolve: resolve as Pending["resolve"], reject });
      socket.send(JSON.stringify({ id, method, params }));
    });
  }

  /** Breaks the connection as a tunnel would. */
  drop(ms: number): void {
    this.socket?.close();
    this.lose(ms);
  }

  private open(): Promise<WebSocket> {
    if (this.opening) return this.opening;
    const opening = this.connect(() => this.opening === opening);
    this.opening = opening;
    opening.catch(() => {
      if (this.opening === opening) this.opening = undefined;
    });
    return opening;
  }

  private async connect(isWanted: () => boolean): Promise<WebSocket> {
    const token = await this.getToken?.();
    if (!isWanted()) throw new LineError("network", "The line is closed");
    if (!token) {
      if (this.getToken) this.lose(RECONNECT_MS);
      throw new LineError("unauthorized", "No call-service token");
    }
    return new Promise<WebSocket>((resolve, reject) => {
      const socket = new WebSocket(`${this.url}?id=${this.lineId}`, [LINE_PROTOCOL_PREFIX + token]);
      this.socket = socket;
      socket.onmessage = ({ data }) => {
        if (this.socket !== socket) return;
        const message = JSON.parse(String(data)) as LineAnswer | LineEvent | LineGreeting;
        if ("ready" in message) {
          this.handlers.onReady(message.ready);
          this.opened(socket, resolve);
        } else if ("event" in message) this.handlers.onEvent(message);
        else this.answered(message);
      };
      socket.onclose = ({ code }) => {
        const unauthorized = code === LINE_UNAUTHORIZED;
        reject(new LineError(unauthorized ? "unauthorized" : "network", "The line is closed"));
        if (this.socket === socket) this.lose(RECONNECT_MS, unauthorized);
      };
    });
  }

  private opened(socket: WebSocket, resolve: (socket: WebSocket) => void): void {
    resolve(socket);
    clearTimeout(this.patience);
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

  private lose(retryMs: number, isRefused = false): void {
    this.forget();
    clearTimeout(this.retry);
    if (!this.lost) {
      this.lost = true;
      this.handlers.onLost();
      this.patience = setTimeout(() => this.giveUp(), GIVE_UP_MS);
    }
    if (isRefused) this.giveUp();
    const wait = this.givenUp ? SLOW_RECONNECT_MS : retryMs;
    this.retry = setTimeout(() => void this.open().catch(() => {}), wait);
  }

  private giveUp(): void {
    clearTimeout(this.patience);
    if (!this.givenUp) this.handlers.onGivenUp();
    this.givenUp = true;
  }

  private forget(): void {
    this.socket = undefined;
    this.opening = undefined;
    for (const { reject } of this.pending.values()) reject(new LineError("network", "The line is lost"));
    this.pending.clear();
  }

  private close(): void {
    clearTimeout(this.retry);
    clearTimeout(this.patience);
    const socket = this.socket;
    this.forget();
    this.lost = false;
    this.givenUp = false;
    socket?.close(1000);
  }
}
