import type { Partner } from "./partners";

const WORDS_PER_SECOND = 2.6;

const SAID: Partial<Record<Partner["kind"], Partial<Record<Partner["language"], string[]>>>> = {
  person: {
    en: [
      "Hey, it's {name}. I just tried to call you. It's nothing urgent, I only wanted to hear how you are. Call me back when you have a minute.",
      "Hi, {name} here. I found the book you lent me, and I'm near your place tomorrow around noon. Shall I bring it over?",
      "It's {name} again. Forget what I said about Saturday, Sunday works for everybody. See you at four.",
    ],
    es: [
      "Hola, soy {name}. Te llamé para saber cómo estás. Llámame cuando puedas, que mamá también quiere hablar contigo.",
    ],
  },
  company: {
    en: [
      "Hello, this is {name}. We have an answer to your question. {hours} You can also find everything at {website}.",
    ],
  },
};

/** The message that a caller leaves on the voicemail. `turn` counts the messages, so that the next one is different. */
export function messageOf({ kind, language, name, hours, website }: Partner, turn: number) {
  const texts = SAID[kind]?.[language] ?? SAID.person?.en ?? [];
  const text = (texts[turn % texts.length] ?? "")
    .replace("{name}", name)
    .replace("{hours}", hours)
    .replace("{website}", website);
  return { text, seconds: Math.round(text.split(/\s+/).length / WORDS_PER_SECOND) };
}
