export type Language = "en" | "es";

export type Topic =
  | "repeat"
  | "goodbye"
  | "patience"
  | "relay"
  | "language"
  | "cancel"
  | "appointment"
  | "hours"
  | "place"
  | "price"
  | "caller-id"
  | "representative"
  | "late"
  | "meal"
  | "who"
  | "well-being"
  | "weather"
  | "thanks"
  | "sorry"
  | "greeting"
  | "yes"
  | "no"
  | "question"
  | "remark";

interface Phrases {
  /** The tag under which the language is reported as heard. */
  tag: string;
  /** Tried in this order; the first match of a sentence wins. */
  patterns: [Topic, RegExp][];
  /** Said in turn, so that nobody repeats themselves at once. `{…}` is filled in by the conversation. */
  person: Record<Exclude<Topic, "repeat">, string[]>;
  /** Where a company would say it differently. */
  company: Partial<Record<Topic, string[]>>;
  /** A day or a time of day. */
  when: RegExp;
  introduction: RegExp;
  askDay: string;
  askName: string;
  booked: string;
  agreed: string;
  nameTaken: string;
  backFromHold: string;
  heardTone: string;
  anybodyThere: string;
}

export const PHRASES: Record<Language, Phrases> = {
  en: {
    tag: "en-US",
    patterns: [
      [
        "repeat",
        /\b(repeat|say (that|it) again|pardon|come again|didn.t (catch|get|hear|understand)|what did you say)\b/i,
      ],
      [
        "goodbye",
        /\b(bye|goodbye|good night|talk (to you )?(soon|later)|see you|have a (nice|good|great|lovely) \w+)\b/i,
      ],
      [
        "patience",
        /\b(bear with me|one moment|hold on|give me a sec|still typing|patience|just a (moment|second))\b/i,
      ],
      ["relay", /\b(relay|captions?|text to communicate|deaf|hard of hearing|i.m typing|i type)\b/i],
      ["cancel", /\b(cancel|reschedule|move (my|the|our))\b/i],
      [
        "appointment",
        /\b(appointment|book|schedule|reservation|reserve|table for|meet|available|free (on|at|this))\b/i,
      ],
      ["hours", /\b(hours|open|close[sd]?|closing|opening)\b/i],
      ["place", /\b(where|address|located|location|directions|parking)\b/i],
      ["caller-id", /\b((what|which) number|caller id|my number)\b/i],
      ["price", /\b(how much|price|cost|charge|fee|bill|pay)\b/i],
      ["representative", /\b(representative|operator|agent|real person|human|somebody|someone)\b/i],
      ["late", /\b(late|delayed|traffic|on my way|be there)\b/i],
      ["meal", /\b(dinner|lunch|breakfast|eat|hungry|restaurant|coffee|cook)\b/i],
      ["who", /\b(who.s (this|that|there)|who (is|are) (this|you)|your name)\b/i],
      ["well-being", /\b(how (are|r) (you|u)|how.s it going|how have you been|how do you do)\b/i],
      ["weather", /\b(weather|rain|raining|sunny|snow|cold|hot outside)\b/i],
      ["thanks", /\b(thank(s| you)|thx|appreciate)\b/i],
      ["sorry", /\b(sorry|apologi[sz]e)\b/i],
      ["greeting", /\b(hi|hello|hey|good (morning|afternoon|evening))\b/i],
      ["yes", /^\s*(yes|yeah|yep|sure|ok(ay)?|of course|perfect|great|sounds good|that works)\b/i],
      ["no", /^\s*(no|nope|not really|never mind|that.s all|nothing)\b/i],
      ["question", /\?\s*$/],
    ],
    person: {
      goodbye: ["Bye! Take care.", "Talk to you soon. Bye!"],
      relay: ["Thanks for telling me. I'll take it slowly and wait for your text."],
      language: ["Of course, let's speak English."],
      patience: ["Sure, take your time."],
      cancel: ["No problem at all. Which day suits you better?"],
      appointment: ["I'd love to. What day works for you?"],
      hours: ["I'm around all evening, so any time is fine."],
      place: ["Same place as last time, right by the station."],
      "caller-id": ["My phone says {caller}."],
      price: ["I think it was about twenty dollars. I can look it up."],
      representative: ["It's only me here, I'm afraid."],
      late: ["Don't worry, I'm not there yet either."],
      meal: ["Good idea, I'm starving. Shall we say seven?", "I could cook something simple."],
      who: ["It's me, {name}!"],
      "well-being": ["I'm doing well, thanks. How about you?", "Busy, but good. And you?"],
      weather: ["It cleared up here this morning. Fingers crossed for the weekend."],
      thanks: ["Any time!", "You're welcome."],
      sorry: ["Oh, that's quite all right."],
      greeting: ["Hi! Good to hear from you.", "Hello again!"],
      yes: ["Great.", "Perfect, then that's settled."],
      no: ["All right, no worries.", "Okay. Was there anything else?"],
      question: [
        "Hmm, let me think. I'd say yes, but I'll check and text you.",
        "I'm not sure, to be honest. What do you think?",
        "Good question. I'll ask around.",
      ],
      remark: ["I see.", "Oh, really? Tell me more.", "That makes sense.", "Right, I was thinking the same."],
    },
    company: {
      goodbye: ["Thank you for calling {name}. Goodbye."],
      cancel: ["I can change that for you. Which day would you prefer?"],
      appointment: ["I can help with that. What day works for you?"],
      hours: ["{hours}"],
      place: ["You'll find the address and a map on our website, {website}."],
      price: ["That depends on your plan. I can send you the details by e-mail."],
      representative: ["You're speaking with one. How can I help?"],
      late: ["Thanks for letting us know. We'll keep your place for fifteen minutes."],
      meal: ["Our kitchen is open now. Would you like to reserve a table?"],
      who: ["This is Jordan from {name}."],
      "well-being": ["Very well, thank you. How can I help you today?"],
      greeting: ["Hello, this is Jordan. How can I help you today?", "Hello again. What can I do for you?"],
      yes: ["Perfect. Is there anything else I can do for you?"],
      no: ["All right. Thank you for calling, and have a good day."],
      question: [
        "Let me check that for you. Yes, that should be possible.",
        "I'd have to ask a colleague. May we text you?",
      ],
      remark: [
        "I understand.",
        "I've made a note of that. Anything else?",
        "All right. What would you like to do?",
      ],
    },
    when: /\b((this|next|on) )?(today|tomorrow|tonight|monday|tuesday|wednesday|thursday|friday|saturday|sunday|weekend|week)\b(,? (morning|afternoon|evening))?(,? (at )?\d{1,2}([:.]\d\d)?\s*([ap]\.?m\.?)?)?|\b(at )?\d{1,2}([:.]\d\d)?\s*([ap]\.?m\.?|o.clock)/i,
    introduction: /\b(?:my name is|this is|i am|i'm|it's)\s+(\p{Lu}[\p{L}'’-]+(?:\s\p{Lu}[\p{L}'’-]+)?)/u,
    askDay: "Which day would you like?",
    askName: "{When} is free. What name shall I put down?",
    booked: "Thank you, {who}. I've booked you in for {when}.",
    agreed: "{When} is perfect. I'll see you then!",
    nameTaken: "Nice to talk to you, {who}.",
    backFromHold: "Hello? Ah, there you are.",
    heardTone: "I think you pressed a key. I can hear the tone.",
    anybodyThere: "Hello? Is anybody there?",
  },
  es: {
    tag: "es-US",
    patterns: [
      ["repeat", /(rep[ií]t[ea]|otra vez|c[oó]mo dijo|no (le )?(entend[ií]|escuch[eé]))/i],
      ["goodbye", /(adi[oó]s|hasta (luego|ma[nñ]ana|pronto)|chao|nos vemos|buenas noches)/i],
      ["relay", /(subt[ií]tulos|soy sord[oa]|escribiendo|por texto)/i],
      ["language", /(habla[rs]?|en) espa[nñ]ol/i],
      ["patience", /(un momento|espere|espera|paciencia)/i],
      ["cancel", /(cancelar|cambiar la cita)/i],
      ["appointment", /(cita|reservar?|reservaci[oó]n|quedar|mesa para)/i],
      ["hours", /(horario|abiert[oa]|abren|cierran|a qu[eé] hora)/i],
      ["place", /(d[oó]nde|direcci[oó]n|ubicad[oa])/i],
      ["caller-id", /\b(qu[eé] n[uú]mero|mi n[uú]mero)/i],
      ["price", /(cu[aá]nto cuesta|precio|pagar|factura)/i],
      ["who", /(qui[eé]n (es|eres|habla)|c[oó]mo te llamas)/i],
      ["well-being", /(c[oó]mo est[aá]s?|qu[eé] tal|c[oó]mo te va)/i],
      ["thanks", /gracias/i],
      ["sorry", /(perd[oó]n|disculp[ae]|lo siento)/i],
      ["greeting", /(hola|buen(os|as) (d[ií]as|tardes))/i],
      ["yes", /^\s*(s[ií]|claro|perfecto|vale|de acuerdo)(?!\p{L})/iu],
      ["no", /^\s*(no|nada)\b/i],
      ["question", /\?\s*$/],
    ],
    person: {
      goodbye: ["¡Adiós, cuídate!"],
      relay: ["Gracias por avisarme. Hablo despacio y espero tu texto."],
      language: ["Claro, hablemos en español."],
      patience: ["Claro, tómate tu tiempo."],
      cancel: ["No hay problema. ¿Qué día te viene mejor?"],
      appointment: ["¡Con gusto! ¿Qué día te viene bien?"],
      hours: ["Estoy en casa toda la tarde, cuando quieras."],
      place: ["En el mismo lugar de siempre, al lado de la plaza."],
      "caller-id": ["Mi teléfono muestra el {caller}."],
      price: ["Creo que eran unos veinte dólares."],
      representative: ["Aquí solo estoy yo."],
      late: ["Tranquilo, yo tampoco he llegado."],
      meal: ["¡Buena idea, tengo hambre! ¿A las siete?"],
      who: ["¡Soy yo, {name}!"],
      "well-being": ["Muy bien, gracias. ¿Y tú?"],
      weather: ["Aquí hace sol desde la mañana."],
      thanks: ["¡De nada!", "Con mucho gusto."],
      sorry: ["No pasa nada."],
      greeting: ["¡Hola! Qué alegría escucharte.", "¡Hola otra vez!"],
      yes: ["Perfecto.", "Muy bien, quedamos así."],
      no: ["Está bien. ¿Algo más?"],
      question: ["Déjame pensarlo. Creo que sí.", "No estoy segura. ¿Tú qué piensas?"],
      remark: ["Ya veo.", "¿De verdad? Cuéntame más.", "Tiene sentido."],
    },
    company: {
      goodbye: ["Gracias por llamar a {name}. Adiós."],
      appointment: ["Con gusto le ayudo. ¿Qué día prefiere?"],
      who: ["Le habla Jordan, de {name}."],
      "well-being": ["Muy bien, gracias. ¿En qué le puedo ayudar?"],
      greeting: ["Buenos días, le habla Jordan. ¿En qué le puedo ayudar?"],
      remark: ["Entiendo. ¿Algo más?", "Tomo nota."],
    },
    when: /(hoy|ma[nñ]ana|(el )?(lunes|martes|mi[eé]rcoles|jueves|viernes|s[aá]bado|domingo))( a las \d{1,2}([:.]\d\d)?)?|a las \d{1,2}([:.]\d\d)?/i,
    introduction: /(?:me llamo|soy|mi nombre es)\s+(\p{Lu}[\p{L}'’-]+)/u,
    askDay: "¿Qué día prefiere?",
    askName: "{When} está libre. ¿A nombre de quién?",
    booked: "Gracias, {who}. Le espero {when}.",
    agreed: "{When} me viene perfecto. ¡Nos vemos!",
    nameTaken: "Mucho gusto, {who}.",
    backFromHold: "¿Hola? Ah, ya te escucho.",
    heardTone: "Creo que tocaste una tecla.",
    anybodyThere: "¿Hola? ¿Hay alguien?",
  },
};

/** Recognises Spanish by its own signs and words. Everything else counts as English. */
export function languageOf(text: string): Language {
  return /[¿¡ñ]|\b(hola|gracias|por favor|buen(os|as)|qu[eé] tal|usted|est[aá]s?|quiero|espa[nñ]ol|adi[oó]s)\b/i.test(
    text,
  )
    ? "es"
    : "en";
}
