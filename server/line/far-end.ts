import { Conversation } from "./conversation";
import type { Pace } from "./pace";
import type { Partner } from "./partners";
import { PhoneMenu } from "./phone-menu";
import { type Language, PHRASES } from "./phrases";
import { sentencesOf, wordingsOf } from "./speech";
import { storyOf, type Turn } from "./stories";

export const WORD_MS = 260;
const BETWEEN_SENTENCES_MS = 450;
const THINKING_MS = 700;
/** A user who hasn't changed their text for this long no longer counts as typing. */
const TYPING_PAUSE_MS = 1500;
const LISTENING_MS = 2200;
const LONG_SILENCE_MS = 9000;
/** The most messages that the other side remembers before it answers them. */
const MOST_REMEMBERED = 50;

interface FarEndEvents {
  /** Called with each wording of a sentence; the last one is final. */
  caption(text: string, isFinal: boolean, voice: "them" | "you"): void;
  spoke(language: Language): void;
  hungUp(): void;
}

interface Sentence {
  text: string;
  voice: "them" | "you";
  /** From a tester: said in any case, even if the user's messages interrupt the other side. */
  isTold?: boolean;
}

export interface UserVoice {
  /** The user talks; without it they only type. */
  speaks: boolean;
  /** The user's own words get captions, too. */
  transcribed: boolean;
  /** The number that the other side sees. */
  shownNumber: string;
}

/** The person, company or recording at the other end: speaks in sentences, listens, and answers. */
export class FarEnd {
  private readonly conversation: Conversation;
  private menu: PhoneMenu | undefined;
  private readonly story: Turn[];
  private toSay: Sentence[] = [];
  private readonly heard: string[] = [];
  private speaking = false;
  private away = false;
  private leaving = false;
  private noticedTone = false;
  private nudged = false;
  private typedAt = Number.NEGATIVE_INFINITY;
  private next: (() => void) | undefined;
  private nextWord: (() => void) | undefined;
  quiet = false;
  userMuted = false;

  constructor(
    readonly partner: Partner,
    private readonly pace: Pace,
    private readonly user: UserVoice,
    private readonly events: FarEndEvents,
  ) {
    this.conversation = new Conversation(partner, user.shownNumber);
    this.menu = partner.kind === "company" ? new PhoneMenu(partner) : undefined;
    this.story = [...storyOf(partner, partner.language)];
  }

  pickUp(): void {
    if (this.quiet) return;
    this.say(this.menu ? this.menu.prompt() : this.conversation.greeting());
  }

  say(sentences: string[], isTold = false): void {
    for (const text of sentences.flatMap(sentencesOf)) this.toSay.push({ text, voice: "them", isTold });
    this.goOn();
  }

  /** Called with a typed message when the voice has read it out. */
  hear(text: string): void {
    this.heard.push(text);
    if (this.heard.length > MOST_REMEMBERED) this.heard.shift();
    // Drops the prepared talk and all sentences not yet begun, so that the other side answers the user instead.
    this.story.length = 0;
    this.breakOff();
    this.leaving = false;
    this.nudged = true;
    this.goOn();
  }

  /** An empty text means that the user has deleted theirs, and the other side stops waiting for it. */
  noticeTyping(text: string): void {
    this.typedAt = text.trim() ? performance.now() : Number.NEGATIVE_INFINITY;
  }

  private get isUserTyping(): boolean {
    return (performance.now() - this.typedAt) * this.pace.factor < TYPING_PAUSE_MS;
  }

  press(digit: string): void {
    if (!this.menu) {
      if (!this.noticedTone && !this.quiet) this.say([PHRASES[this.conversation.language].heardTone]);
      this.noticedTone = true;
      return;
    }
    this.breakOff();
    const { sentences, connects } = this.menu.press(digit);
    this.say(sentences);
    if (connects) this.connectPerson();
  }

  speak(language: Language): void {
    this.conversation.language = language;
  }

  hold(): void {
    this.away = true;
    this.next?.();
  }

  /** `greets` is true for only one of the people on the call, so that they don't all say hello again. */
  resume(greets: boolean): void {
    this.away = false;
    if (greets && !this.quiet) this.say(this.conversation.backFromHold());
    else this.goOn();
  }

  stop(): void {
    this.away = true;
    this.next?.();
    this.nextWord?.();
  }

  private breakOff(): void {
    this.toSay = this.toSay.filter(({ isTold }) => isTold);
  }

  private connectPerson(): void {
    this.menu = undefined;
    this.say(this.conversation.greeting().slice(-1));
  }

  /** Decides what the other side does next, and decides again after each event. */
  private goOn(): void {
    if (this.speaking || this.away) return;
    this.next?.();
    const [line] = this.toSay;
    if (line) {
      this.next = this.pace.after(BETWEEN_SENTENCES_MS, () => this.utter());
      return;
    }
    if (this.leaving) {
      this.next = this.pace.after(THINKING_MS, () => this.events.hungUp());
      return;
    }
    if (this.heard.length > 0) this.next = this.pace.after(THINKING_MS, () => this.answer());
    else if (!this.quiet) {
      const patience = this.menu || !this.user.speaks ? LONG_SILENCE_MS : LISTENING_MS;
      this.next = this.pace.after(patience, () => this.takeTurn());
    }
  }

  private answer(): void {
    if (this.isUserTyping) {
      this.next = this.pace.after(THINKING_MS, () => this.answer());
      return;
    }
    const heard = this.heard.splice(0);
    if (this.quiet) return;
    if (this.menu) {
      this.connectPerson();
      this.heard.push(...heard.filter((text) => text.trim().split(/\s+/).length > 2));
      return;
    }
    const { sentences, hangUp = false } = this.conversation.reply(heard);
    this.leaving = hangUp;
    this.say(sentences);
  }

  /** Breaks a silence: goes on with the prepared talk or, for a user who only types, asks whether anybody is there. */
  private takeTurn(): void {
    if (this.isUserTyping) {
      this.next = this.pace.after(THINKING_MS, () => this.takeTurn());
      return;
    }
    if (this.menu) {
      this.say(["Please hold. I'm connecting you to the next person."]);
      this.connectPerson();
      return;
    }
    if (!this.user.speaks) {
      if (!this.nudged) this.say([PHRASES[this.conversation.language].anybodyThere]);
      this.nudged = true;
      return;
    }
    const [turn] = this.story;
    if (!turn) return;
    const [voice, text] = turn;
    if (voice === "you" && this.userMuted) {
      this.next = this.pace.after(LISTENING_MS, () => this.takeTurn());
      return;
    }
    this.story.shift();
    for (const sentence of sentencesOf(text)) this.toSay.push({ text: sentence, voice });
    this.goOn();
  }

  private utter(): void {
    const line = this.toSay.shift();
    if (!line) return;
    this.speaking = true;
    const wordings = wordingsOf(line.text);
    const reveal = (index: number) => {
      const isFinal = index === wordings.length - 1;
      if (line.voice === "them" || this.user.transcribed) {
        this.events.caption(wordings[index] ?? "", isFinal, line.voice);
      }
      if (!isFinal) {
        this.nextWord = this.pace.after(WORD_MS, () => reveal(index + 1));
        return;
      }
      this.speaking = false;
      if (line.voice === "them") this.events.spoke(this.conversation.language);
      this.goOn();
    };
    reveal(0);
  }
}
