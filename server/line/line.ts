import { CallDirection, CallEndReason, CallError, CallState } from "#/src/platform/rtc/contract";
import type {
  LineAction,
  LineAnswer,
  LineEvent,
  LineEvents,
  LineMethod,
  LineMethods,
  LineRequest,
} from "#/src/platform/rtc/line-protocol";
import { Call, type CallOptions, type CallOwner, type Emit } from "./call";
import type { UserVoice } from "./far-end";
import { Pace } from "./pace";
import { PARAMS } from "./requests";

/** What the line has to know of its user, asked anew for each call. */
interface LineUser {
  id: string;
  /** The number that the user has from the service. Without one, they can't call anybody. */
  number: string;
  language: string;
  voice: UserVoice;
  hidesBadLanguage: boolean;
}

export interface LineHost {
  tell(event: LineEvent): void;
  user(): LineUser;
  /** Whether the user refuses calls from this number. */
  isBlocked(number: string): boolean;
  opened(call: Call): void;
  finished(call: Call): void;
  incoming(call: Call): void;
  /** What the user's mobile carrier answers to a code. */
  dialCode(code: string): string;
  steerable: boolean;
}

/** More calls than any phone has at once. Without a limit, one phone could keep the service busy for all others. */
const MOST_CALLS = 10;

/** The calls of one phone, and everything that the phone can ask for. */
export class Line {
  private readonly calls = new Map<string, Call>();
  private readonly pace = new Pace();
  private readonly rejected = new Set<LineMethod>();
  private startError: CallError | undefined;
  private unanswered: CallEndReason | undefined;
  private quiet = false;
  private readonly owner: CallOwner = {
    emit: (event, data) => this.emit(event, data),
    ended: (call) => {
      this.host.finished(call);
      this.calls.delete(call.id);
    },
  };

  constructor(private readonly host: LineHost) {}

  get hasCalls(): boolean {
    return this.live().length > 0;
  }

  close(): void {
    for (const call of this.live()) call.end(CallEndReason.Network);
  }

  /** Called when the phone is gone. Its calls end, but those that still ring wait for this phone or another one. */
  hangUp(): void {
    for (const call of this.live()) if (!call.isWaitingForUser) call.end(CallEndReason.Network);
  }

  get callers(): Call[] {
    return this.live().filter((call) => call.isWaitingForUser);
  }

  /** Moves the calls that still ring from another line to this one. */
  takeCallers(from: Line): void {
    for (const call of from.callers) {
      from.calls.delete(call.id);
      this.calls.set(call.id, call);
      call.moveTo(this.owner);
    }
  }

  answer({ id, method, params }: LineRequest): LineAnswer {
    try {
      if (!Object.hasOwn(PARAMS, method)) throw new Error("Unknown request");
      if (this.rejected.delete(method)) throw new Error("Rejected on request");
      const parsed = PARAMS[method].safeParse(params);
      if (!parsed.success) throw new Error(parsed.error.issues[0]?.message);
      return { id, result: (this.methods[method] as (params: unknown) => unknown)(parsed.data) };
    } catch (error) {
      return { id, error: error instanceof Error ? error.message : "Failed" };
    }
  }

  notify(message: LineEvents["push"]): void {
    this.emit("push", message);
  }

  steer(action: LineAction): void {
    (this.actions[action.do] as (action: LineAction) => void)(action);
  }

  private readonly emit: Emit = (event, data) => {
    this.host.tell({ event, data } as LineEvent);
  };

  private live(): Call[] {
    return [...this.calls.values()].filter((call) => call.isLive);
  }

  private find(callId: string): Call {
    const call = this.calls.get(callId);
    if (!call?.isLive) throw new Error("No such call");
    return call;
  }

  private newest(): Call {
    const call = this.live().findLast((each) => !each.onHold) ?? this.live().at(-1);
    if (!call) throw new Error("No call");
    return call;
  }

  private open(options: Pick<CallOptions, "id" | "direction" | "number" | "displayName">): Call {
    const { id: userId, language, voice: user, hidesBadLanguage } = this.host.user();
    const { quiet, pace } = this;
    const call = new Call({ ...options, userId, user, language, hidesBadLanguage, quiet, pace }, this.owner);
    this.calls.set(call.id, call);
    this.host.opened(call);
    return call;
  }

  private readonly methods: {
    [Method in LineMethod]: (...params: Parameters<LineMethods[Method]>) => ReturnType<LineMethods[Method]>;
  } = {
    start: ({ callId, to }) => {
      if (this.calls.has(callId)) throw new Error("The call is there already");
      if (this.calls.size >= MOST_CALLS) throw new Error("Too many calls at once");
      const error = this.startError ?? (this.host.user().number ? undefined : CallError.NoQuendoNumber);
      this.startError = undefined;
      if (error) throw new Error(error);
      const call = this.open({ id: callId, direction: CallDirection.Outgoing, number: to });
      const unanswered = this.unanswered;
      this.unanswered = undefined;
      // While the user calls for help, only help itself may ring.
      if (call.isForHelp) for (const caller of this.callers) if (!caller.isFromHelp) caller.refuse();
      // Dials a moment later, so that the phone gets the answer to this request before the call's first state.
      setImmediate(() => call.isLive && call.dial(unanswered));
    },
    end: ({ callId }) => this.calls.get(callId)?.end(CallEndReason.User),
    answer: ({ callId }) => {
      const call = this.find(callId);
      if (call.state !== CallState.Ringing) throw new Error("The call doesn't ring");
      for (const other of this.live())
        if (other !== call && other.state === CallState.Connected) other.hold(true);
      this.emit("answered", { callId });
      call.connect();
    },
    reject: ({ callId }) => {
      this.emit("rejected", { callId });
      this.find(callId).end(CallEndReason.User);
    },
    hold: ({ callId }) => this.find(callId).hold(true),
    resume: ({ callId }) => {
      const call = this.find(callId);
      for (const other of this.live())
        if (other !== call && other.state === CallState.Connected) other.hold(true);
      call.hold(false);
    },
    mute: ({ callId, muted }) => this.find(callId).mute(muted),
    captions: ({ callId, on }) => this.find(callId).setCaptions(on),
    chat: ({ callId, messageId, text }) => this.find(callId).readOut(messageId, text),
    tone: ({ callId, messageId, digit }) => this.find(callId).press(messageId, digit),
    typing: ({ callId, text }) => this.find(callId).noticeTyping(text),
    language: ({ callId, tag }) => this.find(callId).setLanguage(tag),
    invite: ({ callId, to }) => this.find(callId).invite(to),
    code: ({ code }) => this.host.dialCode(code),
    check: () => {},
    steer: (action) => {
      if (!this.host.steerable) throw new Error("Unknown request");
      this.steer(action);
    },
  };

  private readonly actions: {
    [Name in LineAction["do"]]: (action: Extract<LineAction, { do: Name }>) => void;
  } = {
    say: ({ text, from }) => this.newest().say(text, from),
    "hang-up": ({ reason = CallEndReason.None }) => this.newest().end(reason),
    "call-in": ({ number, displayName }) => {
      if (this.host.isBlocked(number)) throw new Error("The user blocks this number");
      const isWaitingForHelp = this.live().some((call) => call.isForHelp);
      const call = this.open({ direction: CallDirection.Incoming, number, displayName });
      if (isWaitingForHelp && !call.isFromHelp) return call.refuse();
      this.host.incoming(call);
      call.ring();
    },
    join: ({ number }) => this.newest().invite(number),
    leave: ({ number }) => this.newest().leave(number),
    language: ({ tag, detected = true }) => this.newest().reportLanguage(tag, detected),
    drop: (data) => this.emit("drop", data),
    "fail-start": ({ error }) => {
      this.startError = error;
    },
    "end-unanswered": ({ reason }) => {
      this.unanswered = reason;
    },
    reject: ({ method }) => void this.rejected.add(method),
    speed: ({ factor }) => {
      this.pace.factor = factor;
    },
    quiet: ({ on }) => {
      this.quiet = on;
      for (const call of this.live()) call.setQuiet(on);
    },
    flood: ({ count }) => this.newest().flood(count),
  };
}
