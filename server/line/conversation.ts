import type { Partner } from "./partners";
import { type Language, languageOf, PHRASES, type Topic } from "./phrases";
import { sentencesOf } from "./speech";

interface Reply {
  sentences: string[];
  hangUp?: boolean;
}

const MOST_TOPICS_AT_ONCE = 3;
/** Small talk, which gets no answer if other topics come up with it. */
const SMALL_TALK: Topic[] = ["greeting", "patience", "thanks", "yes", "remark"];

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Decides what the person or company at the other end answers, and remembers what was said. */
export class Conversation {
  language: Language;
  private readonly timesSaid = new Map<Topic, number>();
  private expecting: "day" | "name" | undefined;
  private when = "";
  private lastReply: string[] = [];

  constructor(
    readonly partner: Partner,
    /** The number that the partner's phone shows. */
    private readonly caller = "",
  ) {
    this.language = partner.language;
  }

  greeting(): string[] {
    const { kind, name } = this.partner;
    const spanish = this.language === "es";
    const sentences = {
      emergency: [`${name}. What is the address of your emergency?`],
      guide: ["Hello, and welcome to Mavu!", "Everything I say appears on your screen while I say it."],
      company: [`Thank you for calling ${name}. This is Jordan. How can I help you?`],
      person: spanish
        ? ["¿Hola?", `Habla ${name}. ¿Cómo estás?`]
        : ["Hello?", `Hi, it's ${name}! How are you?`],
    }[kind];
    return this.said(sentences);
  }

  /** Answers everything that was heard since the last reply, each matter once. */
  reply(heard: string[]): Reply {
    const text = heard.join(" ");
    this.followLanguage(text);
    const topics = [...new Set(heard.flatMap(sentencesOf).map((sentence) => this.topicOf(sentence)))];
    if (topics.includes("repeat")) return { sentences: this.lastReply };
    const goodbye = topics.includes("goodbye");
    if (topics.some((topic) => topic === "appointment" || topic === "cancel")) this.expecting = "day";
    const expected = goodbye ? undefined : this.takeExpected(text);
    if (expected) return { sentences: this.said([expected]) };
    const weighty = topics.filter((topic) => !SMALL_TALK.includes(topic));
    const answered = (weighty.length > 0 ? weighty : topics).slice(0, MOST_TOPICS_AT_ONCE);
    if (goodbye) return { sentences: this.said([this.phrase("goodbye")]), hangUp: true };
    // When asked to wait, the other side says something the first time, and nothing after that.
    if (answered.every((topic) => topic === "patience") && this.timesSaid.has("patience"))
      return { sentences: [] };
    return { sentences: this.said(answered.map((topic) => this.phrase(topic))) };
  }

  backFromHold(): string[] {
    return [PHRASES[this.language].backFromHold];
  }

  private followLanguage(text: string): void {
    const heard = languageOf(text);
    if (heard === "es" || text.trim().split(/\s+/).length > 2) this.language = heard;
  }

  private topicOf(sentence: string): Topic {
    const other = this.language === "es" ? "en" : "es";
    for (const language of [this.language, other] as const) {
      const topic = PHRASES[language].patterns.find(([, pattern]) => pattern.test(sentence))?.[0];
      if (!topic) continue;
      this.language = language;
      return topic;
    }
    return "remark";
  }

  /** The answer to a text that tells the day or the name that the other side has asked for. */
  private takeExpected(text: string): string | undefined {
    const { when, introduction, askName, agreed, booked, nameTaken } = PHRASES[this.language];
    const day = when.exec(text)?.[0].trim();
    if (this.expecting === "day" && day) {
      this.when = day;
      this.expecting = this.partner.kind === "person" ? undefined : "name";
      return (this.expecting ? askName : agreed).replace("{When}", capital(day));
    }
    const introduced = introduction.exec(text)?.[1];
    if (this.expecting === "name") {
      const who = introduced ?? /^([\p{L} '’-]{2,40})\.?$/u.exec(text.trim())?.[1];
      if (!who) return undefined;
      this.expecting = undefined;
      return booked.replace("{who}", who).replace("{when}", this.when);
    }
    const greetsBack = introduced && this.partner.kind !== "person" && !text.includes("?");
    return greetsBack ? nameTaken.replace("{who}", introduced) : undefined;
  }

  private phrase(topic: Topic): string {
    if (topic === "repeat") return this.lastReply.join(" ");
    const { person, company } = PHRASES[this.language];
    const choices = (this.partner.kind === "person" ? undefined : company[topic]) ?? person[topic];
    const times = this.timesSaid.get(topic) ?? 0;
    this.timesSaid.set(topic, times + 1);
    const { name, hours, website } = this.partner;
    return (choices[times % choices.length] ?? "")
      .replace("{name}", name)
      .replace("{hours}", hours)
      .replace("{website}", website)
      .replace("{caller}", this.caller.replace(/^\+1(\d{3})(\d{3})(\d{4})$/, "$1-$2-$3"));
  }

  private said(sentences: string[]): string[] {
    this.lastReply = sentences;
    return sentences;
  }
}
