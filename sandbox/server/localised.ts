/** Language → text. */
export type Localised = Record<string, string>;

/** English stands in for a language that the text does not have. */
export function inLanguage(text: Localised, language: string): string {
  return text[language] ?? text['en'];
}
