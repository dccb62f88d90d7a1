import { randomUUID } from "node:crypto";
import type { WebSocket } from "ws";
import {
  LINE_BEAT_MS,
  type LineAnswer,
  type LineEvent,
  type LineGreeting,
  type LineMessage,
  type LinePing,
  type LineReceipt,
  type LineRequest,
} from "#/src/platform/rtc/line-protocol";

/** Many proxies close a connection that is silent for a minute. */
const IDLE_BEAT_MS = 50_000;
/** If more pings than these are unanswered, the phone counts as disconnected. */
const MOST_PINGS = 2;
/** Far more messages than a phone ever leaves unconfirmed. If it never confirmed any, they would fill the memory. */
const MOST_UNCONFIRMED = 10_000;

/** The service's end of a line. Keeps each message until the phone has confirmed it, and repeats it on a new socket. */
export class Session {
  private readonly name = randomUUID();
  private readonly unconfirmed = new Map<number, string>();
  private lastRequest = 0;
  private socket: WebSocket | undefined;
  /** When the phone was lost. */
  private awaySince = performance.now();
  private unansweredPings = 0;
  private untilPing = 0;

  constructor(
    /** The number of the last message. Begins with the last one that the phone has heard, maybe before a restart. */
    private lastMessage: number,
    private readonly answer: (request: LineRequest) => LineAnswer,
  ) {}

  get awayMs(): number {
    return this.isConnected ? 0 : performance.now() - this.awaySince;
  }

  get isConnected(): boolean {
    return this.socket !== undefined && this.unansweredPings <= MOST_PINGS;
  }

  tell(message: LineAnswer | LineEvent): void {
    const text = JSON.stringify({ n: ++this.lastMessage, ...message } satisfies LineMessage);
    this.unconfirmed.set(this.lastMessage, text);
    // After any message, the phone expects the next one within LINE_BEAT_MS, so the next beat has to send a ping.
    this.untilPing = 0;
    this.socket?.send(text);
  }

  hear(message: LineRequest | LineReceipt): void {
    this.unansweredPings = 0;
    const isReceipt = "heard" in message;
    this.confirm(isReceipt ? message.heard : 0);
    if (isReceipt || message.id <= this.lastRequest) return;
    this.lastRequest = message.id;
    this.tell(this.answer(message));
  }

  /** Takes back what the phone hasn't confirmed, if `sendOtherwise` has found another way to it. */
  withdraw(sendOtherwise: (message: LineMessage) => boolean): void {
    for (const [n, text] of this.unconfirmed) if (sendOtherwise(JSON.parse(text))) this.unconfirmed.delete(n);
  }

  attach(socket: WebSocket, heard: number): void {
    this.confirm(heard);
    this.socket?.terminate();
    this.socket = socket;
    this.unansweredPings = 0;
    this.untilPing = 0;
    socket.send(JSON.stringify({ ready: this.name } satisfies LineGreeting));
    for (const text of this.unconfirmed.values()) socket.send(text);
  }

  /** Answers whether this has disconnected the phone: the socket may be an earlier one, which closes late. */
  detach(socket: WebSocket): boolean {
    if (this.socket !== socket) return false;
    const wasConnected = this.isConnected;
    this.socket = undefined;
    if (wasConnected) this.awaySince = performance.now();
    return wasConnected;
  }

  /**
   * Called every LINE_BEAT_MS. Sends pings, since a dead socket doesn't report that it is dead. Answers true when the
   * phone begins to count as disconnected. A phone on a very slow network counts as connected again once it is heard.
   */
  beat(isBusy: boolean): boolean {
    if (!this.socket) return false;
    const ping = isBusy ? LINE_BEAT_MS : IDLE_BEAT_MS;
    this.untilPing = Math.min(this.untilPing, ping) - LINE_BEAT_MS;
    if (this.unansweredPings === 0 && this.untilPing > 0) return false;
    this.untilPing = ping;
    this.unansweredPings += 1;
    this.socket.send(JSON.stringify({ ping } satisfies LinePing));
    const isNews = this.unansweredPings === MOST_PINGS + 1;
    if (isNews) this.awaySince = performance.now();
    return isNews;
  }

  close(): void {
    this.socket?.terminate();
  }

  private confirm(heard: number): void {
    for (const n of this.unconfirmed.keys()) {
      if (n > heard) break;
      this.unconfirmed.delete(n);
    }
    if (this.unconfirmed.size > MOST_UNCONFIRMED) throw new Error("The phone confirms nothing");
  }
}
