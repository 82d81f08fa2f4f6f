/** Language → text. */
export type Localised = Record<string, string>;

/** The text in this language, or in English when it is missing. */
export function inLanguage(text: Localised, language: string): string {
  return text[language] ?? text['en'];
}
