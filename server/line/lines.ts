import { randomUUID } from "node:crypto";
import type { WebSocket } from "ws";
import { incomingCallPush, noticePush, RINGING_MS } from "#/src/platform/notifications/call-push";
import type { PushMessage } from "#/src/platform/notifications/contract";
import {
  LINE_BEAT_MS,
  LINE_PATIENCE_MS,
  type LineAction,
  type LineHello,
} from "#/src/platform/rtc/line-protocol";
import type { Service } from "../api/context";
import type { Call } from "./call";
import { hostOf } from "./host";
import { Line } from "./line";
import { Mailbox } from "./mailbox";
import { helloSchema } from "./requests";
import { Session } from "./session";

/** More than the phones and browser tabs of any user. */
const MOST_LINES = 50;

interface PhoneLine {
  profileId: string;
  line: Line;
  session: Session;
}

export interface ServiceWithLines extends Service {
  lines: Lines;
}

/** The lines of all phones. */
export class Lines {
  /** By the user's id, and then by the name that the phone has chosen for its line. */
  private readonly phoneLines = new Map<string, Map<string, PhoneLine>>();
  private readonly mailbox: Mailbox;
  private readonly pulse = setInterval(() => this.beat(), LINE_BEAT_MS);

  constructor(private readonly service: Service) {
    this.mailbox = new Mailbox(service.db, (profileId, message) => this.notify(profileId, message));
  }

  join(profileId: string, socket: WebSocket): void {
    let session: Session | undefined;
    socket.on("message", (data) => {
      try {
        const message = JSON.parse(String(data));
        const wasConnected = session?.isConnected;
        if (session) session.hear(message);
        else session = this.admit(profileId, socket, helloSchema.parse(message));
        if (!wasConnected) this.gatherCallers(profileId);
      } catch {
        socket.close(1003, "Not a request");
      }
    });
  }

  /**
   * Lets a test act as the other side of a call, even while the phone is disconnected. If the user has no line, an
   * incoming call gets one of its own and waits there for a phone; for other actions, the answer is false.
   */
  steer(profileId: string, action: LineAction): boolean {
    const isCaller = action.do === "call-in";
    const phoneLine = this.ofUser(profileId) ?? (isCaller ? this.open(profileId, randomUUID()) : undefined);
    phoneLine?.line.steer(action);
    return phoneLine !== undefined;
  }

  notify(profileId: string, message: PushMessage): void {
    const phoneLine = this.ofUser(profileId);
    const isPushed =
      !phoneLine?.session.isConnected && this.service.pushes.send(profileId, noticePush(message));
    if (!isPushed) phoneLine?.line.notify(message);
  }

  isOnCall(profileId: string): boolean {
    return this.of(profileId).some(({ line }) => line.hasCalls);
  }

  close(): void {
    clearInterval(this.pulse);
    this.mailbox.close();
    for (const own of this.phoneLines.values()) for (const { line } of own.values()) line.close();
    this.phoneLines.clear();
  }

  private of(profileId: string): PhoneLine[] {
    return [...(this.phoneLines.get(profileId)?.values() ?? [])];
  }

  /** The newest line with a connected phone, else the newest that still has calls. */
  private ofUser(profileId: string): PhoneLine | undefined {
    const own = this.of(profileId);
    return own.findLast(({ session }) => session.isConnected) ?? own.findLast(({ line }) => line.hasCalls);
  }

  private admit(profileId: string, socket: WebSocket, { line: name, former: formerName, heard }: LineHello) {
    const own = this.phoneLines.get(profileId);
    const known = own?.get(name);
    if (!known && own && own.size >= MOST_LINES) throw new Error("Too many lines");
    const phoneLine = known ?? this.open(profileId, name, heard);
    const { line, session } = phoneLine;
    // Added again, since the newest line has to be the last in the map.
    own?.delete(name);
    own?.set(name, phoneLine);
    session.attach(socket, heard);
    // The phone has given up its former line: the calls there end, but those that still ring go on ringing here.
    const former = formerName === undefined ? undefined : own?.get(formerName)?.line;
    former?.hangUp();
    if (former) line.takeCallers(former);
    socket.on("close", () => session.detach(socket) && this.miss(phoneLine));
    return session;
  }

  /** Sends a lost phone pushes of what it may not have heard, and lets its callers ring at another phone. */
  private miss({ profileId, line, session }: PhoneLine): void {
    session.withdraw(
      (message) =>
        "event" in message &&
        message.event === "push" &&
        this.service.pushes.send(profileId, noticePush(message.data)),
    );
    for (const call of line.callers) this.wake(profileId, call);
    this.gatherCallers(profileId);
  }

  /** Calls that ring at disconnected phones now ring at the user's connected one, if there is one. */
  private gatherCallers(profileId: string): void {
    const latest = this.ofUser(profileId);
    if (!latest?.session.isConnected) return;
    for (const { line, session } of this.of(profileId))
      if (!session.isConnected) latest.line.takeCallers(line);
  }

  private open(profileId: string, name: string, heard = 0): PhoneLine {
    const host = hostOf(this.service, profileId, {
      tell: (event) => session.tell(event),
      wake: (call) => session.isConnected || this.wake(profileId, call),
      notify: (...notice) => this.notify(...notice),
      mailbox: this.mailbox,
    });
    const line = new Line(host);
    const session = new Session(heard, (request) => line.answer(request));
    const phoneLine = { profileId, line, session };
    this.phoneLines.set(profileId, (this.phoneLines.get(profileId) ?? new Map()).set(name, phoneLine));
    return phoneLine;
  }

  private wake(profileId: string, { id, options: { number, displayName } }: Call): void {
    this.service.pushes.send(profileId, incomingCallPush(id, number, displayName || number), RINGING_MS);
  }

  private beat(): void {
    for (const [profileId, own] of this.phoneLines) {
      for (const [name, phoneLine] of own) {
        const { line, session } = phoneLine;
        if (session.beat(line.hasCalls)) this.miss(phoneLine);
        if (session.awayMs < LINE_PATIENCE_MS) continue;
        session.close();
        line.hangUp();
        if (!line.hasCalls) own.delete(name);
      }
      if (own.size === 0) this.phoneLines.delete(profileId);
    }
  }
}
