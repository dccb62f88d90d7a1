import { randomUUID } from "#/src/platform/random-uuid";
import type { Report } from "#/src/platform/report";
import { LastingSocket } from "./lasting-socket";
import {
  LINE_BEAT_MS,
  LINE_PATIENCE_MS,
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

/** A connection on which a request gets no answer for so long counts as dead. */
const ANSWER_MS = 3000;

export class LineError extends Error {
  constructor(
    readonly reason: "network" | "unauthorized" | "refused",
    message: string,
  ) {
    super(message);
  }
}

interface Handlers {
  /** The line is open, perhaps again. Where `isKnown` is false, the service has forgotten the line and its calls. */
  onOpen(isKnown: boolean): void;
  onEvent(event: LineEvent): void;
  onLost(): void;
  onGivenUp(): void;
  /** Each change of the line's state, for the app's log. */
  report: Report;
}

type LineState = "closed" | "opening" | "open" | "lost" | "given up";

interface Pending {
  message: string;
  sentAt?: number;
  resolve(result: unknown): void;
  reject(error: Error): void;
}

/**
 * The phone's end of the line. Both sides number what they say and repeat it on the next socket until it is confirmed:
 * each request is heeded once, and each event arrives once and in order, over as many sockets as that takes.
 */
export class LineConnection {
  private readonly socket: LastingSocket;
  private readonly pending = new Map<number, Pending>();
  /** The phone's name for the line, and the service's: a new one means that the other side has given up its calls. */
  private name = randomUUID();
  private session: string | undefined;
  /** The phone's name that the service has heard last. */
  private knownName: string | undefined;
  private lastRequest = 0;
  private heard = 0;
  private state: LineState = "closed";
  private changedAt = 0;
  private patience: ReturnType<typeof setTimeout> | undefined;
  /** On a slow network an answer may take as long as the opening did, or the answer before. */
  private answerMs = ANSWER_MS;

  constructor(
    url: string,
    private readonly handlers: Handlers,
  ) {
    this.socket = new LastingSocket(url, {
      onOpen: () => this.introduce(),
      onMessage: (text) => this.receive(JSON.parse(text)),
      onLost: (code) => this.lose(code),
    });
  }

  /** How long the service has been in reach; zero while it isn't. */
  get openMs(): number {
    return this.state === "open" ? performance.now() - this.changedAt : 0;
  }

  /** Opens the line and keeps it open; null closes it. */
  setTokenSource(getToken: TokenSource | null): void {
    if (getToken && this.state === "closed") this.enter("opening");
    this.socket.setTokenSource(getToken);
    if (getToken || this.state === "closed") return;
    this.enter("closed");
    this.forget("network");
  }

  /** For a call that is placed before the app has said where tokens come from. */
  offerToken(token: string): void {
    if (!this.socket.isWanted) this.setTokenSource(async () => token);
  }

  /** Outlasts a break of the connection: fails once the line is given up, or if it can't even be sent in time. */
  request<Method extends LineMethod>(
    method: Method,
    params: Parameters<LineMethods[Method]>[0],
    sendWithinMs?: number,
  ): Promise<ReturnType<LineMethods[Method]>> {
    const id = ++this.lastRequest;
    const message = JSON.stringify({ id, method, params } satisfies LineRequest);
    return new Promise((resolve, reject) => {
      if (!this.socket.isWanted) throw new LineError("unauthorized", "No call-service token");
      const request: Pending = { message, resolve: resolve as Pending["resolve"], reject };
      this.pending.set(id, request);
      this.send(request);
      const isSent = request.sentAt !== undefined;
      if (isSent) this.socket.expectWord(this.answerMs);
      else if (sendWithinMs !== undefined) setTimeout(() => this.withdraw(id), sendWithinMs);
      if (this.state !== "given up") return;
      // A request on a line that was given up starts a new attempt, which again has its full time.
      this.enter("opening");
      if (!isSent) this.socket.hurry();
    });
  }

  /** Makes sure that the service still hears the phone, or opens a new connection. */
  check(): void {
    if (this.socket.isWanted) this.request("check", null).catch(() => {});
  }

  /** On another network the old connection is dead, though its socket doesn't report it. */
  changeNetwork(): void {
    this.socket.renew();
  }

  /** Breaks the connection as a tunnel would. */
  drop(ms: number): void {
    this.socket.renew(ms);
  }

  private enter(state: LineState, details?: Record<string, unknown>): void {
    clearTimeout(this.patience);
    this.state = state;
    this.changedAt = performance.now();
    this.handlers.report(`line ${state}`, details);
  }

  private send(request: Pending): void {
    if (this.socket.send(request.message)) request.sentAt = performance.now();
  }

  private withdraw(id: number): void {
    const request = this.pending.get(id);
    if (!request || request.sentAt !== undefined) return;
    this.pending.delete(id);
    request.reject(new LineError("network", "Nobody could be asked"));
  }

  private introduce(): void {
    // Don't give the line up now: that would change its name, and the service's greeting for this one is on its way.
    clearTimeout(this.patience);
    const former = this.knownName === this.name ? undefined : this.knownName;
    this.socket.send(JSON.stringify({ line: this.name, former, heard: this.heard } satisfies LineHello));
    for (const request of this.pending.values()) this.send(request);
    this.answerMs = Math.max(ANSWER_MS, this.socket.age);
    this.socket.expectWord(this.answerMs);
  }

  private receive(message: LineMessage | LineGreeting | LinePing): void {
    this.socket.expectWord(("ping" in message ? message.ping : LINE_BEAT_MS) + ANSWER_MS);
    if ("ping" in message) this.socket.send(JSON.stringify({ heard: this.heard } satisfies LineReceipt));
    if ("ready" in message) this.greeted(message.ready);
    else if (this.state !== "open") this.resume();
    if ("n" in message && message.n > this.heard) {
      this.heard = message.n;
      if ("event" in message) this.handlers.onEvent(message);
      else this.answered(message);
    }
    // An idle line may be silent until the service's next sign of life, but not while an answer is due.
    if (this.pending.size > 0) this.socket.expectWord(this.answerMs);
  }

  private greeted(session: string): void {
    const isKnown = session === this.session;
    this.session = session;
    this.knownName = this.name;
    this.reached(isKnown, { name: this.name, isKnown });
  }

  /** The socket that had fallen silent has spoken: the connection was only slow. */
  private resume(): void {
    this.answerMs += this.socket.age;
    this.reached(true);
  }

  private reached(isKnown: boolean, details?: Record<string, unknown>): void {
    // Sends the requests that were made while the socket counted as dead.
    for (const request of this.pending.values()) if (request.sentAt === undefined) this.send(request);
    this.enter("open", details);
    // The answer to this check tells how slow the network is by now.
    this.check();
    this.handlers.onOpen(isKnown);
  }

  private answered({ id, error, result }: LineAnswer): void {
    const request = this.pending.get(id);
    if (request?.sentAt === undefined) return;
    this.pending.delete(id);
    this.answerMs = ANSWER_MS + performance.now() - request.sentAt;
    if (error === undefined) request.resolve(result);
    else request.reject(new LineError("refused", error));
  }

  /** Called for each socket that fails. */
  private lose(code?: number): void {
    clearTimeout(this.patience);
    if (this.state === "open") {
      this.enter("lost", { code });
      this.handlers.onLost();
    }
    if (this.state === "given up") return;
    const patienceMs = this.changedAt + LINE_PATIENCE_MS - performance.now();
    if (code === LINE_UNAUTHORIZED) this.giveUp(code);
    else this.patience = setTimeout(() => this.giveUp(code), patienceMs);
  }

  private giveUp(code?: number): void {
    this.enter("given up", { code });
    this.handlers.onGivenUp();
    this.forget(code === LINE_UNAUTHORIZED ? "unauthorized" : "network");
  }

  /** The next connection brings a new line, and the service ends the calls of the old one. */
  private forget(reason: "network" | "unauthorized"): void {
    this.name = randomUUID();
    this.socket.dropSilent();
    for (const { reject } of this.pending.values()) reject(new LineError(reason, "The line is lost"));
    this.pending.clear();
  }
}
