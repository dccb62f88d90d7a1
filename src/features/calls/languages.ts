export interface CallLanguage {
  value: string;
  label: string;
}

/** In the order in which they are offered: the most spoken among the service's users first. */
export const CALL_LANGUAGES: readonly CallLanguage[] = [
  { value: "en-US", label: "English (US)" },
  { value: "he-IL", label: "Hebrew" },
  { value: "es-US", label: "Spanish (US)" },
  { value: "fr-CA", label: "French (Canada)" },
  { value: "ja-JP", label: "Japanese" },
  { value: "it-IT", label: "Italian" },
  { value: "ar-SA", label: "Arabic (Saudi Arabia)" },
  { value: "bg-BG", label: "Bulgarian" },
  { value: "bn-IN", label: "Bengali" },
  { value: "zh-CN", label: "Chinese (Simplified)" },
  { value: "zh-HK", label: "Chinese (Cantonese)" },
  { value: "hr-HR", label: "Croatian" },
  { value: "cs-CZ", label: "Czech" },
  { value: "da-DK", label: "Danish" },
  { value: "nl-NL", label: "Dutch" },
  { value: "en-AU", label: "English (Australia)" },
  { value: "en-GB", label: "English (UK)" },
  { value: "en-IN", label: "English (India)" },
  { value: "et-EE", label: "Estonian" },
  { value: "fi-FI", label: "Finnish" },
  { value: "fr-FR", label: "French (France)" },
  { value: "de-DE", label: "German" },
  { value: "el-GR", label: "Greek" },
  { value: "hi-IN", label: "Hindi" },
  { value: "hu-HU", label: "Hungarian" },
  { value: "id-ID", label: "Indonesian" },
  { value: "gu-IN", label: "Gujarati" },
  { value: "kn-IN", label: "Kannada" },
  { value: "ko-KR", label: "Korean" },
  { value: "lv-LV", label: "Latvian" },
  { value: "lt-LT", label: "Lithuanian" },
  { value: "ml-IN", label: "Malayalam" },
  { value: "mr-IN", label: "Marathi" },
  { value: "nb-NO", label: "Norwegian Bokmål" },
  { value: "nl-BE", label: "Dutch (Belgium)" },
  { value: "pa-IN", label: "Punjabi" },
  { value: "pl-PL", label: "Polish" },
  { value: "pt-BR", label: "Portuguese (Brazil)" },
  { value: "ro-RO", label: "Romanian" },
  { value: "ru-RU", label: "Russian" },
  { value: "sr-RS", label: "Serbian" },
  { value: "sk-SK", label: "Slovak" },
  { value: "sl-SI", label: "Slovenian" },
  { value: "es-ES", label: "Spanish (Spain)" },
  { value: "sw-KE", label: "Swahili" },
  { value: "sv-SE", label: "Swedish" },
  { value: "ta-IN", label: "Tamil" },
  { value: "te-IN", label: "Telugu" },
  { value: "th-TH", label: "Thai" },
  { value: "tr-TR", label: "Turkish" },
  { value: "uk-UA", label: "Ukrainian" },
  { value: "ur-IN", label: "Urdu (India)" },
  { value: "vi-VN", label: "Vietnamese" },
];

export const findCallLanguageLabel = (tag: string): string | undefined =>
  CALL_LANGUAGES.find(({ value }) => value === tag)?.label;

/** The tag, when calls can be captioned in that language. */
export const toCallLanguageValue = (tag: string): string | undefined =>
  CALL_LANGUAGES.find(({ value }) => value === tag)?.value;

/** By name and tag, in the list's order. */
export function findLanguages(search: string): readonly CallLanguage[] {
  const query = search.trim().toLowerCase();
  return CALL_LANGUAGES.filter((language) =>
    [language.label, language.value].some((text) => text.toLowerCase().includes(query)),
  );
}
