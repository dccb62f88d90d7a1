import { randomUUID } from "#/src/platform/random-uuid";
import {
  LINE_PROTOCOL_PREFIX,
  LINE_UNAUTHORIZED,
  type LineAnswer,
  type LineEvent,
  type LineMethod,
  type LineMethods,
} from "./line-protocol";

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
  private token: string | null = null;
  private lastRequest = 0;
  private lostAt: number | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly url: string,
    private readonly handlers: Handlers,
  ) {}

  /** A new token serves the next opening; null closes the line. */
  setToken(token: string | null): void {
    this.token = token;
    if (token) void this.open().catch(() => {});
    else this.close();
  }

  async request<Method extends LineMethod>(
    method: Method,
    params: Parameters<LineMethods[Method]>[0],
  ): Promise<ReturnType<LineMethods[Method]>> {
    const socket = await this.open();
    const id = ++this.lastRequest;
    return new Promise((resolve, reject) => {
      this.pending.set(id, { resolve: resolve as Pending["resolve"], reject });
      socket.send(JSON.stringify({ id, method, params }));
    });
  }

  /** Breaks the connection as a tunnel would. */
  drop(ms: number): void {
    this.socket?.close();
    this.lost(ms);
  }

  private open(): Promise<WebSocket> {
    this.opening ??= new Promise<WebSocket>((resolve, reject) => {
      if (!this.token) throw new LineError("unauthorized", "No call-service token");
      const socket = new WebSocket(`${this.url}?id=${this.lineId}`, [LINE_PROTOCOL_PREFIX + this.token]);
      this.socket = socket;
      socket.onmessage = ({ data }) => {
        const message = JSON.parse(String(data)) as LineAnswer | LineEvent | { ready: true };
        // The service speaks first once it has accepted the token.
        if ("ready" in message) this.opened(socket, resolve);
        else if ("event" in message) this.handlers.onEvent(message);
        else this.answered(message);
      };
      socket.onclose = ({ code }) => {
        const unauthorized = code === LINE_UNAUTHORIZED;
        reject(new LineError(unauthorized ? "unauthorized" : "network", "The line is closed"));
        if (this.socket === socket) this.lost(RECONNECT_MS, unauthorized);
      };
    });
    this.opening.catch(() => {
      this.opening = undefined;
    });
    return this.opening;
  }

  private opened(socket: WebSocket, resolve: (socket: WebSocket) => void): void {
    resolve(socket);
    if (this.lostAt !== undefined) this.handlers.onBack();
    this.lostAt = undefined;
  }

  private answered({ id, error, result }: LineAnswer): void {
    const request = this.pending.get(id);
    this.pending.delete(id);
    if (error === undefined) request?.resolve(result);
    else request?.reject(new LineError("refused", error));
  }

  private lost(retryMs: number, forGood = false): void {
    this.forget();
    if (this.lostAt === undefined) {
      this.lostAt = Date.now();
      this.handlers.onLost();
    }
    const givenUp = forGood || Date.now() - this.lostAt > GIVE_UP_MS;
    if (givenUp) this.handlers.onGivenUp();
    if (forGood) return;
    clearTimeout(this.retry);
    this.retry = setTimeout(() => void this.open().catch(() => {}), givenUp ? SLOW_RECONNECT_MS : retryMs);
  }

  private forget(): void {
    this.socket = undefined;
    this.opening = undefined;
    for (const { reject } of this.pending.values()) reject(new LineError("network", "The line is lost"));
    this.pending.clear();
  }

  private close(): void {
    clearTimeout(this.retry);
    const socket = this.socket;
    this.forget();
    this.lostAt = undefined;
    socket?.close(1000);
  }
}
