import { randomUUID } from "node:crypto";
import {
  type CallDirection,
  CallEndReason,
  CallState,
  type NativeParticipant,
  ParticipantState,
  type SentMessage,
  SipCallStatus,
  type TranscriptSegment,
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
const UNANSWERED_MS = 30_000;
const READ_OUT_WORD_MS = 200;
const LONGEST_READING_MS = 4000;
const TONE_MS = 150;

export type Emit = <Name extends keyof LineEvents>(event: Name, data: LineEvents[Name]) => void;

interface Party {
  participant: NativeParticipant;
  farEnd: FarEnd;
}

export interface CallOptions {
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
  emit: Emit;
  onEnd: (call: Call) => void;
}

/** One call of the user, from the first ring to the end. */
export class Call {
  readonly id = randomUUID();
  readonly startedAt = new Date();
  state: CallState = CallState.Initiating;
  endReason: CallEndReason = CallEndReason.None;
  onHold = false;
  seconds = 0;
  private captionsOn = true;
  private language: string;
  private detected: string | undefined;
  private readonly segments = new Map<string, TranscriptSegment>();
  private readonly parties: Party[] = [];
  private readonly toReadOut: { messageId: string; text: string }[] = [];
  private readingOut = false;
  private timers: (() => void)[] = [];

  constructor(readonly options: CallOptions) {
    this.language = options.language;
    this.addParty(options.number);
  }

  get isLive(): boolean {
    return this.state !== CallState.Ended;
  }

  /** Calls the number; somebody answers, unless the call is to end before that. */
  dial(unanswered?: CallEndReason): void {
    this.moveTo(CallState.Initiating);
    this.later(DIALING_MS, () => {
      this.setStatus(0, SipCallStatus.Ringing);
      this.moveTo(CallState.Ringing);
      this.later(RINGING_MS, () => (unanswered ? this.end(unanswered) : this.connect()));
    });
  }

  /** Rings at the user's phone. */
  ring(): void {
    this.setStatus(0, SipCallStatus.Active);
    this.moveTo(CallState.Ringing);
    this.later(UNANSWERED_MS, () => {
      if (this.state === CallState.Ringing) this.end(CallEndReason.Timeout);
    });
  }

  connect(): void {
    this.moveTo(CallState.Connecting);
    this.later(CONNECTING_MS, () => {
      this.setStatus(0, SipCallStatus.Active);
      this.moveTo(CallState.Connected);
      this.count();
      this.parties[0]?.farEnd.pickUp();
    });
  }

  end(reason: CallEndReason): void {
    if (!this.isLive) return;
    for (const stop of this.timers) stop();
    for (const { farEnd } of this.parties) farEnd.stop();
    this.endReason = reason;
    this.options.onEnd(this);
    this.moveTo(CallState.Ended);
  }

  hold(onHold: boolean): void {
    if (this.onHold === onHold) return;
    this.onHold = onHold;
    for (const { farEnd } of this.parties) if (onHold) farEnd.hold();
    if (!onHold) for (const { farEnd } of this.parties.slice(0, 1)) farEnd.resume();
    this.options.emit("hold", { callId: this.id, onHold });
  }

  mute(muted: boolean): void {
    for (const { farEnd } of this.parties) farEnd.userMuted = muted;
  }

  setCaptions(on: boolean): void {
    this.captionsOn = on;
    this.options.emit("captions", { callId: this.id, on });
  }

  /** A partner who speaks that language follows into it. */
  setLanguage(tag: string): void {
    this.language = tag;
    this.detected = undefined;
    const spoken = Object.keys(PHRASES).find((language) => tag.startsWith(language)) as Language | undefined;
    if (spoken) for (const { farEnd } of this.parties) farEnd.speak(spoken);
  }

  /** Typed text is read out by a voice, one message after the other, and only then heard. */
  readOut(text: string): SentMessage {
    const messageId = randomUUID();
    this.toReadOut.push({ messageId, text });
    this.readNext();
    return { messageId, sender: this.userIdentity };
  }

  press(digit: string): SentMessage {
    const messageId = randomUUID();
    this.later(TONE_MS, () => {
      this.options.emit("message", { callId: this.id, messageId, status: "dtmf_sent" });
      this.newest()?.farEnd.press(digit);
    });
    return { messageId, sender: this.userIdentity };
  }

  noticeTyping(text: string): void {
    for (const { farEnd } of this.parties) farEnd.noticeTyping(text);
  }

  invite(number: string): void {
    const index = this.addParty(number);
    this.tellParticipants();
    this.later(DIALING_MS, () => this.setStatus(index, SipCallStatus.Ringing));
    this.later(DIALING_MS + RINGING_MS, () => {
      this.setStatus(index, SipCallStatus.Active);
      this.parties[index]?.farEnd.pickUp();
    });
  }

  leave(number: string): void {
    const index = this.parties.findIndex(({ participant }) => participant.phoneNumber === number);
    const party = this.parties[index];
    if (!party) throw new Error(`${number} is not on the call`);
    party.farEnd.stop();
    this.setStatus(index, SipCallStatus.Hangup);
  }

  say(text: string, from?: string): void {
    const party = this.parties.find(({ participant }) => participant.phoneNumber === from) ?? this.parties[0];
    party?.farEnd.say([text]);
  }

  setQuiet(quiet: boolean): void {
    for (const { farEnd } of this.parties) farEnd.quiet = quiet;
  }

  reportLanguage(tag: string, detected: boolean): void {
    this.options.emit("language", { callId: this.id, tag, detected });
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

  /** The last one held may have changed since, so it comes first. */
  history(after?: string): TranscriptSegment[] {
    const segments = [...this.segments.values()];
    return segments.slice(
      after
        ? Math.max(
            0,
            segments.findIndex(({ segmentId }) => segmentId === after),
          )
        : 0,
    );
  }

  report(): LineEvents["state"] {
    const { direction, number, displayName = "" } = this.options;
    return { callId: this.id, state: this.state, endReason: this.endReason, direction, number, displayName };
  }

  private get userIdentity(): string {
    return `user_${this.options.userId}_${this.id}`;
  }

  private newest(): Party | undefined {
    return this.parties.findLast(({ participant }) => participant.sipCallStatus === SipCallStatus.Active);
  }

  private later(ms: number, run: () => void): void {
    this.timers.push(this.options.pace.after(ms, run));
  }

  private moveTo(state: CallState): void {
    this.state = state;
    this.options.emit("state", this.report());
  }

  private count(): void {
    this.later(1000, () => {
      this.seconds += 1;
      this.options.emit("duration", { callId: this.id, seconds: this.seconds });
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
    const others = this.parties.filter(
      ({ participant }) =>
        participant.phoneNumber !== number && participant.sipCallStatus === SipCallStatus.Active,
    );
    if (others.length > 0) this.leave(number);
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
    this.options.emit("participants", {
      callId: this.id,
      participants: this.parties.map(({ participant }) => participant),
    });
  }

  private caption(segmentId: string, text: string, sender: string, isFinal: boolean): void {
    if (!this.captionsOn || !this.isLive) return;
    const startTime = this.segments.get(segmentId)?.startTime ?? Date.now();
    const segment: TranscriptSegment = {
      segmentId,
      text: this.options.hidesBadLanguage ? softened(text) : text,
      sender,
      isFinal,
      trackId: `track-${sender}`,
      startTime,
    };
    this.segments.set(segmentId, segment);
    this.options.emit("caption", { callId: this.id, segment });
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

  private readNext(): void {
    const [message] = this.toReadOut;
    if (!message || this.readingOut) return;
    this.readingOut = true;
    const words = message.text.split(/\s+/).length;
    this.later(Math.min(words * READ_OUT_WORD_MS, LONGEST_READING_MS), () => {
      this.readingOut = false;
      this.toReadOut.shift();
      this.options.emit("message", { callId: this.id, messageId: message.messageId, status: "completed" });
      this.newest()?.farEnd.hear(message.text);
      this.readNext();
    });
  }
}
