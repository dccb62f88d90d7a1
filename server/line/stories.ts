import type { Partner } from "./partners";
import type { Language } from "./phrases";

/** A turn of a spoken talk. "you" is the user, whose voice the service only pretends to hear. */
export type Turn = [by: "them" | "you", text: string];

const PERSON: Turn[] = [
  ["you", "Hey! I'm good, thanks. I just wanted to hear how the move went."],
  ["them", "Oh, it went better than I expected. The truck came at eight and we were done by noon."],
  ["them", "The piano was another story, though. It took four of us to get it up the stairs."],
  ["you", "You kept the piano?"],
  ["them", "Of course we did! Nobody plays it, but it looks wonderful next to the window."],
  [
    "them",
    "You should come by this weekend and see it. We still have no table, so it will be a picnic on the floor.",
  ],
  ["you", "I'd love that. Saturday or Sunday?"],
  ["them", "Saturday is better. Around five? I'll make the lemon cake you like."],
  ["you", "Perfect. Should I bring anything?"],
  ["them", "Just yourself. And maybe a chair."],
  ["them", "Anyway, how is work? Are you still on that big project?"],
  ["you", "We finish next week, finally."],
  ["them", "That's great news. Then we have two things to celebrate."],
];

const SPANISH_PERSON: Turn[] = [
  ["you", "Muy bien. ¿Y tú?"],
  ["them", "Aquí, terminando de cocinar. Hoy vienen los primos a cenar."],
  ["them", "Mamá pregunta por ti todos los días. ¿Cuándo nos visitas?"],
  ["you", "En marzo, espero."],
  ["them", "¡Qué bueno! Entonces estás para el cumpleaños de abuela."],
];

const COMPANY: Turn[] = [
  ["you", "Hi, I'm calling about my last statement."],
  ["them", "Sure, I can look into that. May I have the last four digits of your account number?"],
  ["you", "It's 4 4 1 7."],
  [
    "them",
    "Thank you. I see the statement of the third. There is a fee of twelve dollars that shouldn't be there.",
  ],
  ["them", "I've taken it off. You'll see the credit within two business days."],
  ["you", "That was quick, thank you."],
  ["them", "You're welcome. Is there anything else I can help you with today?"],
];

const GUIDE: Turn[] = [
  ["them", "You can hold a conversation just as you always do. Listen, read, or do both."],
  [
    "them",
    "If you'd rather type, tap the message field. A clear voice reads your words to the other person.",
  ],
  ["them", "Try it now: type a greeting, or ask me about opening hours."],
  ["them", "The keypad works as well, for menus that ask you to press a number."],
  ["them", "When you're done, tap the red button. Your transcript stays on this phone."],
];

const EMERGENCY: Turn[] = [
  ["them", "This is a practice line. No help is on its way."],
  ["them", "In a real emergency you would be asked what happened, and whether anybody is hurt."],
];

export function storyOf({ kind }: Partner, language: Language): Turn[] {
  if (kind === "person") return language === "es" ? SPANISH_PERSON : PERSON;
  return { company: COMPANY, guide: GUIDE, emergency: EMERGENCY }[kind];
}
