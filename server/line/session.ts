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

/** Shorter than the minute after which many a proxy closes a silent connection. */
const IDLE_BEAT_MS = 50_000;
/** With more of them unanswered the phone counts as away. */
const MOST_PINGS = 2;
/** Far more than is said before a phone confirms it. One that never does would fill the memory. */
const MOST_UNCONFIRMED = 10_000;

/** The service's end of a line: what the phone is told is kept until it has confirmed it, whatever becomes of a socket. */
export class Session {
  private readonly name = randomUUID();
  private readonly unconfirmed = new Map<number, string>();
  private lastRequest = 0;
  private socket: WebSocket | undefined;
  /** Since when the phone is out of reach. */
  private awaySince = performance.now();
  private unansweredPings = 0;
  private untilPing = 0;

  constructor(
    /** Counts on from what the phone has heard, maybe from an earlier service. */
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
    // The phone takes a message for a sign that the next one comes soon.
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

  attach(socket: WebSocket, heard: number): void {
    this.confirm(heard);
    this.socket?.terminate();
    this.socket = socket;
    this.unansweredPings = 0;
    this.untilPing = 0;
    socket.send(JSON.stringify({ ready: this.name } satisfies LineGreeting));
    for (const text of this.unconfirmed.values()) socket.send(text);
  }

  /** Answers whether the phone is away only now: an earlier socket may close late. */
  detach(socket: WebSocket): boolean {
    if (this.socket !== socket) return false;
    const wasConnected = this.isConnected;
    this.socket = undefined;
    if (wasConnected) this.awaySince = performance.now();
    return wasConnected;
  }

  /**
   * Called every LINE_BEAT_MS. A dead socket doesn't say so, and is as silent as a very slow one, which counts again once
   * it is heard. Answers whether the phone is away from now on.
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
