import { EventEmitter } from "node:events";
import { vi } from "vitest";
import type { Chance, VirtualTime } from "./stories";

export type End = "phone" | "service";

/** When a phone repeats an unanswered request for a connection. Each further wait is twice as long. */
const RETRY_MS = 1000;

/** Sockets between a phone and the service, in a virtual time and on a network whose faults the test controls. */
export class VirtualNetwork {
  readonly sockets: PhoneSocket[] = [];
  /** How long data takes to reach each end. */
  readonly delayMs = { phone: 50, service: 50 };
  /** Until this time nothing arrives; then all that was sent does. */
  stalledUntil = 0;
  /** While set, no connection opens: "told" refuses it at once, and with "untold" the phone gets no answer. */
  isAway: "told" | "untold" | false = false;

  constructor(
    readonly time: VirtualTime<End>,
    readonly chance: Chance,
    /** The service's answer to a new socket, which it opens or closes. */
    readonly answer: (socket: ServiceSocket, protocol: string) => void,
  ) {
    const network = this;
    const Socket = class extends PhoneSocket {
      constructor(_url: string, [protocol = ""]: string[]) {
        super(network, protocol);
      }
    };
    vi.stubGlobal("WebSocket", Socket);
  }

  /** Open connections stop carrying data to these ends, but aren't closed. */
  silence(...ends: End[]): void {
    for (const { readyState, isDead } of this.sockets)
      if (readyState === 1) for (const end of ends) isDead[end] = true;
  }

  /** Breaks all connections, as when the phone changes or loses its network. */
  breakAll(): void {
    this.silence("phone", "service");
    for (const socket of this.sockets)
      if (socket.readyState === 0) this.time.after(100, () => socket.fail(1006), "phone");
  }
}

/** The phone's end of a connection. What is sent arrives in order, or not at all. */
class PhoneSocket {
  readyState = 0;
  onopen = (): void => {};
  onmessage = (_event: { data: string }): void => {};
  onclose = (_event: { code: number }): void => {};
  readonly isDead = { phone: false, service: false };
  readonly service = new ServiceSocket(this);
  private readonly sent: Record<End, (() => void)[]> = { phone: [], service: [] };
  private readonly latestAt = { phone: 0, service: 0 };

  constructor(
    readonly network: VirtualNetwork,
    private readonly protocol: string,
  ) {
    network.sockets.push(this);
    this.connect(RETRY_MS);
  }

  send(text: string): void {
    this.carry("service", () => this.service.hear(text));
  }

  close(): void {
    // A phone can't cancel a socket that is still opening.
    if (this.readyState !== 1) return;
    this.readyState = 3;
    this.carry("service", () => this.service.end());
  }

  fail(code: number): void {
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.onclose({ code });
  }

  carry(to: End, arrive: () => void): void {
    this.sent[to].push(arrive);
    this.travel(to);
  }

  private travel(to: End): void {
    const { time, chance, delayMs, stalledUntil } = this.network;
    const ms = delayMs[to] * (1 + 0.3 * chance());
    this.latestAt[to] = Math.max(this.latestAt[to], Math.max(time.now, stalledUntil) + ms);
    time.after(this.latestAt[to] - time.now, () => this.arrive(to), to);
  }

  private arrive(to: End): void {
    if (this.network.time.now < this.network.stalledUntil) {
      this.travel(to);
      return;
    }
    const next = this.sent[to].shift();
    if (!this.isDead[to]) next?.();
  }

  private connect(retryMs: number): void {
    const { isAway, time, answer } = this.network;
    if (isAway === "told") time.after(5, () => this.fail(1006), "phone");
    else if (isAway) time.after(retryMs, () => this.connect(2 * retryMs), "phone");
    else {
      // The connection takes a round trip of its own, before the request for the socket.
      const ask = () => this.carry("service", () => answer(this.service, this.protocol));
      this.carry("service", () => this.carry("phone", ask));
    }
  }
}

/** The service's end, as far as the service uses it. */
export class ServiceSocket extends EventEmitter {
  private isOpen = false;

  constructor(private readonly phone: PhoneSocket) {
    super();
  }

  open(): void {
    this.isOpen = true;
    this.phone.carry("phone", () => {
      this.phone.readyState = 1;
      this.phone.onopen();
    });
  }

  send(text: string): void {
    this.phone.carry("phone", () => this.phone.readyState === 1 && this.phone.onmessage({ data: text }));
  }

  hear(text: string): void {
    if (this.isOpen) this.emit("message", text);
  }

  close(code: number): void {
    this.phone.carry("phone", () => this.phone.fail(code));
    this.end();
  }

  terminate(): void {
    this.close(1006);
  }

  end(): void {
    if (this.isOpen) this.phone.network.time.after(0, () => this.emit("close"), "service");
    this.isOpen = false;
  }
}
