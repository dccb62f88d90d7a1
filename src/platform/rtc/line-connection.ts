import { randomUUID } from "#/src/platform/random-uuid";
import { LastingSocket } from "./lasting-socket";
import {
  LINE_BEAT_MS,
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

/** Whoever asks hears something by then, or the connection is dead. */
const ANSWER_MS = 3000;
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
 * The phone's end of the line. Both sides number what they say and repeat it on the next socket until it is confirmed:
 * each request is heeded once, and each event arrives once and in order, over as many sockets as that takes.
 */
export class LineConnection {
  private readonly socket: LastingSocket;
  private readonly pending = new Map<number, Pending>();
  private lineId = randomUUID();
  private lastRequest = 0;
  private heard = 0;
  private state: "there" | "lost" | "given-up" = "there";
  private patience: ReturnType<typeof setTimeout> | undefined;
  /** On a slow network an answer may take as long as the opening did. */
  private answerMs = ANSWER_MS;

  constructor(
    url: string,
    private readonly handlers: Handlers,
  ) {
    this.socket = new LastingSocket(url, {
      onOpen: () => this.introduce(),
      onMessage: (text) => this.receive(JSON.parse(text)),
      onLost: (isRefused) => this.lose(isRefused),
    });
  }

  get isLost(): boolean {
    return this.state !== "there";
  }

  /** Opens the line and keeps it open; null closes it. */
  setTokenSource(getToken: TokenSource | null): void {
    this.socket.setTokenSource(getToken);
    if (getToken) return;
    clearTimeout(this.patience);
    this.state = "there";
    this.forget("network");
  }

  /** For a call that is placed before the app has said where tokens come from. */
  offerToken(token: string): void {
    if (!this.socket.isWanted) this.setTokenSource(async () => token);
  }

  /** Outlasts a break of the connection; fails only once the line is given up. */
  request<Method extends LineMethod>(
    method: Method,
    params: Parameters<LineMethods[Method]>[0],
  ): Promise<ReturnType<LineMethods[Method]>> {
    const id = ++this.lastRequest;
    const message = JSON.stringify({ id, method, params } satisfies LineRequest);
    return new Promise((resolve, reject) => {
      if (!this.socket.isWanted) throw new LineError("unauthorized", "No call-service token");
      this.pending.set(id, { message, resolve: resolve as Pending["resolve"], reject });
      if (this.socket.send(message)) this.socket.expectWord(this.answerMs);
    });
  }

  /** Makes sure that the service still hears the phone, or opens a new connection. */
  check(): void {
    if (this.socket.isWanted) this.request("check", null).catch(() => {});
  }

  /** A phone on another network has lost its connection, though nobody tells it so. */
  changeNetwork(): void {
    this.socket.renew();
  }

  /** Breaks the connection as a tunnel would. */
  drop(ms: number): void {
    this.socket.renew(ms);
  }

  private introduce(): void {
    this.socket.send(JSON.stringify({ line: this.lineId, heard: this.heard } satisfies LineHello));
    for (const { message } of this.pending.values()) this.socket.send(message);
  }

  private receive(message: LineMessage | LineGreeting | LinePing): void {
    this.socket.expectWord(("ping" in message ? message.ping : LINE_BEAT_MS) + ANSWER_MS);
    if ("ping" in message) this.socket.send(JSON.stringify({ heard: this.heard } satisfies LineReceipt));
    if ("ready" in message) this.greeted(message.ready);
    if (!("n" in message) || message.n <= this.heard) return;
    this.heard = message.n;
    if ("event" in message) this.handlers.onEvent(message);
    else this.answered(message);
  }

  private greeted(isKnown: boolean): void {
    clearTimeout(this.patience);
    this.answerMs = Math.max(ANSWER_MS, this.socket.age);
    const wasLost = this.state === "lost";
    this.state = "there";
    this.handlers.onReady(isKnown);
    if (wasLost) this.handlers.onBack();
  }

  private answered({ id, error, result }: LineAnswer): void {
    const request = this.pending.get(id);
    this.pending.delete(id);
    if (error === undefined) request?.resolve(result);
    else request?.reject(new LineError("refused", error));
  }

  private lose(isRefused: boolean): void {
    if (this.state === "there") {
      this.state = "lost";
      this.patience = setTimeout(() => this.giveUp("network"), GIVE_UP_MS);
      this.handlers.onLost();
    }
    if (isRefused || this.state === "given-up") this.giveUp(isRefused ? "unauthorized" : "network");
  }

  private giveUp(reason: "network" | "unauthorized"): void {
    clearTimeout(this.patience);
    if (this.state !== "given-up") this.handlers.onGivenUp();
    this.state = "given-up";
    this.forget(reason);
  }

  /** The next connection brings a new line; the service ends the calls of the old one. */
  private forget(reason: "network" | "unauthorized"): void {
    this.lineId = randomUUID();
    for (const { reject } of this.pending.values()) reject(new LineError(reason, "The line is lost"));
    this.pending.clear();
  }
}
