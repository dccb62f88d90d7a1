import { randomUUID } from "node:crypto";
import { RINGING_MS as UNANSWERED_MS } from "#/src/platform/notifications/call-push";
import {
  CallDirection,
  CallEndReason,
  CallState,
  type NativeParticipant,
  ParticipantState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import type { LineEvents } from "#/src/platform/rtc/line-protocol";
import { FarEnd, type UserVoice } from "./far-end";
import type { Pace } from "./pace";
import { partnerAt } from "./partners";
import { type Language, PHRASES } from "./phrases";
import { softened, wordingsOf } from "./speech";

const DIALING_MS = 500;
const RINGING_MS = 2200;
const CONNECTING_MS = 350;
const READ_OUT_WORD_MS = 200;
const LONGEST_READING_MS = 4000;
const TONE_MS = 150;
/** More than any real call has. Without limits, one user could keep the service busy for everybody else. */
const MOST_PARTIES = 20;
const MOST_TO_READ_OUT = 50;

export type Emit = <Name extends keyof LineEvents>(event: Name, data: LineEvents[Name]) => void;

interface Party {
  participant: NativeParticipant;
  farEnd: FarEnd;
}

const isHelp = ({ farEnd }: Party): boolean => farEnd.partner.kind === "emergency";
const isThere = ({ participant }: Party): boolean => participant.sipCallStatus === SipCallStatus.Active;
const hasLeft = ({ participant }: Party): boolean => participant.sipCallStatus === SipCallStatus.Hangup;

/** The line that a call belongs to. One that waits for a phone moves to the line of the first that connects. */
export interface CallOwner {
  emit: Emit;
  ended(call: Call): void;
}

export interface CallOptions {
  /** Chosen by the phone for the calls that it starts. */
  id?: string;
  number: string;
  direction: CallDirection;
  displayName?: string;
  userId: string;
  user: UserVoice;
  /** The language that captions are written in. */
  language: string;
  hidesBadLanguage: boolean;
  quiet: boolean;
  pace: Pace;
}

/** One call of the user, from the first ring to the end. */
export class Call {
  readonly id: string;
  readonly startedAt = new Date();
  private readonly start = performance.now();
  state: CallState = CallState.Initiating;
  endReason: CallEndReason = CallEndReason.None;
  onHold = false;
  seconds = 0;
  private captionsOn = true;
  private language: string;
  private detected: string | undefined;
  private readonly parties: Party[] = [];
  private readonly toReadOut: { messageId: string; text: string }[] = [];
  private stopReading: (() => void) | undefined;
  private timers: (() => void)[] = [];

  constructor(
    readonly options: CallOptions,
    private owner: CallOwner,
  ) {
    this.id = options.id ?? randomUUID();
    this.language = options.language;
    this.addParty(options.number);
  }

  get isLive(): boolean {
    return this.state !== CallState.Ended;
  }

  /** In seconds, with the ringing. */
  get age(): number {
    return Math.round((performance.now() - this.start) / 1000);
  }

  get isWaitingForUser(): boolean {
    return this.options.direction === CallDirection.Incoming && this.state === CallState.Ringing;
  }

  /** The user calls for help, or has added it to the call. */
  get isForHelp(): boolean {
    const [, ...added] = this.parties;
    const called = this.options.direction === CallDirection.Outgoing ? this.parties : added;
    return this.isLive && called.some((party) => isHelp(party) && !hasLeft(party));
  }

  /** Help is calling the user, for example back. */
  get isFromHelp(): boolean {
    return this.options.direction === CallDirection.Incoming && this.parties.slice(0, 1).some(isHelp);
  }

  /** Calls the number. Somebody answers, unless a test has given a reason for which the call ends unanswered. */
  dial(unanswered?: CallEndReason): void {
    this.enter(CallState.Initiating);
    this.later(DIALING_MS, () => {
      this.setStatus(0, SipCallStatus.Ringing);
      this.enter(CallState.Ringing);
      this.later(RINGING_MS, () => (unanswered ? this.end(unanswered) : this.connect()));
    });
  }

  /** Rings at the user's phone. */
  ring(): void {
    this.setStatus(0, SipCallStatus.Active);
    this.enter(CallState.Ringing);
    this.later(UNANSWERED_MS, () => {
      if (this.state === CallState.Ringing) this.end(CallEndReason.Timeout);
    });
  }

  /** Ends the call before it rings, since the user must not be disturbed. To the caller it looks unanswered. */
  refuse(): void {
    this.state = CallState.Ringing;
    this.end(CallEndReason.System);
  }

  /** Makes the call ring at another phone. The former phone is told that it is over, in case it comes back. */
  moveTo(owner: CallOwner): void {
    this.owner.emit("state", { ...this.report(), state: CallState.Ended });
    this.owner = owner;
    this.tellParticipants();
    this.enter(this.state);
  }

  connect(): void {
    this.enter(CallState.Connecting);
    this.later(CONNECTING_MS, () => {
      this.setStatus(0, SipCallStatus.Active);
      this.enter(CallState.Connected);
      this.count();
      this.parties[0]?.farEnd.pickUp();
    });
  }

  /** Ends the call. If the user has hung up, the other side still hears the messages that they sent before. */
  end(reason: CallEndReason): void {
    if (!this.isLive) return;
    for (const stop of this.timers) stop();
    for (const { farEnd } of this.parties) farEnd.stop();
    if (reason !== CallEndReason.User) this.dropUnread();
    this.endReason = reason;
    this.owner.ended(this);
    this.enter(CallState.Ended);
  }

  hold(onHold: boolean): void {
    if (this.onHold === onHold) return;
    this.onHold = onHold;
    for (const [index, { farEnd }] of this.parties.filter(isThere).entries())
      if (onHold) farEnd.hold();
      else farEnd.resume(index === 0);
    this.owner.emit("hold", { callId: this.id, onHold });
  }

  mute(muted: boolean): void {
    for (const { farEnd } of this.parties) farEnd.userMuted = muted;
  }

  setCaptions(on: boolean): void {
    this.captionsOn = on;
    this.owner.emit("captions", { callId: this.id, on });
  }

  /** Sets the language of the captions. The other side also speaks it, if they can. */
  setLanguage(tag: string): void {
    this.language = tag;
    this.detected = undefined;
    const spoken = Object.keys(PHRASES).find((language) => tag.startsWith(language)) as Language | undefined;
    if (spoken) for (const { farEnd } of this.parties) farEnd.speak(spoken);
  }

  /** A voice reads typed messages out, one after the other. The other side hears a message when it is finished. */
  readOut(messageId: string, text: string): void {
    if (this.toReadOut.length >= MOST_TO_READ_OUT) throw new Error("Too many messages at once");
    this.toReadOut.push({ messageId, text });
    this.readNext();
  }

  press(messageId: string, digit: string): void {
    this.later(TONE_MS, () => {
      this.tellStatus(messageId, "dtmf_sent");
      this.newest()?.farEnd.press(digit);
    });
  }

  noticeTyping(text: string): void {
    for (const { farEnd } of this.parties) farEnd.noticeTyping(text);
  }

  invite(number: string): void {
    if (this.parties.length >= MOST_PARTIES) throw new Error("Too many people on the call");
    const index = this.addParty(number);
    this.tellParticipants();
    this.later(DIALING_MS, () => this.setStatus(index, SipCallStatus.Ringing));
    this.later(DIALING_MS + RINGING_MS, () => {
      this.setStatus(index, SipCallStatus.Active);
      if (this.onHold) this.parties[index]?.farEnd.hold();
      this.parties[index]?.farEnd.pickUp();
    });
  }

  leave(number: string): void {
    const index = this.parties.findIndex(
      (party) => party.participant.phoneNumber === number && !hasLeft(party),
    );
    const party = this.parties[index];
    if (!party) throw new Error(`${number} is not on the call`);
    party.farEnd.stop();
    this.setStatus(index, SipCallStatus.Hangup);
  }

  say(text: string, from?: string): void {
    const party = this.parties.find(({ participant }) => participant.phoneNumber === from) ?? this.parties[0];
    party?.farEnd.say([text], true);
  }

  setQuiet(quiet: boolean): void {
    for (const { farEnd } of this.parties) farEnd.quiet = quiet;
  }

  reportLanguage(tag: string, detected: boolean): void {
    this.owner.emit("language", { callId: this.id, tag, detected });
  }

  /** A torrent of captions, each revised twice before it is final. */
  flood(count: number): void {
    const sender = this.parties[0]?.participant.identity ?? "";
    for (let index = 1; index <= count; index++) {
      const segmentId = randomUUID();
      const wordings = wordingsOf(`Line ${index} of a long talk, spoken without a breath.`);
      for (const text of [wordings[2], wordings[5], wordings.at(-1)]) {
        this.caption(segmentId, text ?? "", sender, text === wordings.at(-1));
      }
    }
  }

  report(): LineEvents["state"] {
    const { direction, number, displayName = "" } = this.options;
    const { id: callId, state, endReason, userIdentity: identity } = this;
    return { callId, state, endReason, direction, number, displayName, identity };
  }

  private get userIdentity(): string {
    return `user_${this.options.userId}_${this.id}`;
  }

  private newest(): Party | undefined {
    return this.parties.findLast(isThere);
  }

  private later(ms: number, run: () => void): void {
    this.timers.push(this.options.pace.after(ms, run));
  }

  private enter(state: CallState): void {
    this.state = state;
    this.owner.emit("state", this.report());
  }

  private count(): void {
    this.later(1000, () => {
      this.seconds += 1;
      this.owner.emit("duration", { callId: this.id, seconds: this.seconds });
      this.timers = this.timers.slice(-20);
      this.count();
    });
  }

  private addParty(phoneNumber: string): number {
    const identity = `sip_${phoneNumber}_${randomUUID()}`;
    let segmentId = randomUUID();
    const farEnd = new FarEnd(partnerAt(phoneNumber), this.options.pace, this.options.user, {
      caption: (text, isFinal, voice) => {
        this.caption(segmentId, text, voice === "you" ? this.userIdentity : identity, isFinal);
        if (isFinal) segmentId = randomUUID();
      },
      spoke: (language) => this.compareLanguage(language),
      hungUp: () => this.hungUp(phoneNumber),
    });
    farEnd.quiet = this.options.quiet;
    return (
      this.parties.push({
        participant: {
          identity,
          phoneNumber,
          state: ParticipantState.Joining,
          sipCallStatus: SipCallStatus.Dialing,
        },
        farEnd,
      }) - 1
    );
  }

  private hungUp(number: string): void {
    const isAlone = this.parties.every((party) => party.participant.phoneNumber === number || hasLeft(party));
    if (!isAlone) this.leave(number);
    else this.end(CallEndReason.None);
  }

  private setStatus(index: number, sipCallStatus: SipCallStatus): void {
    const party = this.parties[index];
    if (!party) return;
    const state = sipCallStatus === SipCallStatus.Active ? ParticipantState.Active : party.participant.state;
    party.participant = { ...party.participant, sipCallStatus, state };
    this.tellParticipants();
  }

  private tellParticipants(): void {
    this.owner.emit("participants", {
      callId: this.id,
      participants: this.parties.map(({ participant }) => participant),
    });
  }

  private caption(segmentId: string, text: string, sender: string, isFinal: boolean): void {
    if (!this.captionsOn || !this.isLive) return;
    const segment = {
      segmentId,
      text: this.options.hidesBadLanguage ? softened(text) : text,
      sender,
      isFinal,
      trackId: `track-${sender}`,
    };
    this.owner.emit("caption", { callId: this.id, segment });
  }

  private compareLanguage(spoken: Language): void {
    const { tag } = PHRASES[spoken];
    const differs = !this.language.startsWith(spoken);
    if (differs && this.detected !== tag) {
      this.detected = tag;
      this.reportLanguage(tag, true);
    } else if (!differs && this.detected) {
      this.reportLanguage(this.detected, false);
      this.detected = undefined;
    }
  }

  private tellStatus(messageId: string, status: string): void {
    this.owner.emit("message", { callId: this.id, messageId, status });
  }

  private readNext(): void {
    const [message] = this.toReadOut;
    if (!message || this.stopReading) return;
    const words = message.text.split(/\s+/).length;
    const ms = Math.min(words * READ_OUT_WORD_MS, LONGEST_READING_MS);
    this.stopReading = this.options.pace.after(ms, () => {
      this.stopReading = undefined;
      this.toReadOut.shift();
      this.tellStatus(message.messageId, "completed");
      if (this.isLive) this.newest()?.farEnd.hear(message.text);
      this.readNext();
    });
  }

  /** Reports the messages that weren't read out as failed, since the other side has gone. */
  private dropUnread(): void {
    this.stopReading?.();
    for (const { messageId } of this.toReadOut.splice(0)) this.tellStatus(messageId, "failed");
  }
}
