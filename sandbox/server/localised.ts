import { languages } from '../../app/platform/base/configuration/languages.ts';
import { toClockTime, toFullDay } from '../../app/platform/base/figures/local-time.ts';

/** Language → text. */
export type Localised = Record<string, string>;

/** The text in this language, or in English when it is missing. An address can name any word as its language. */
export function inLanguage(text: Localised, language: string): string {
  return Object.hasOwn(text, language) ? text[language] : text['en'];
}

/** Keeps what everybody reads in the languages of the client, so that it is made once for all. */
export function madeOnce<T>(make: (language: string) => T): (language: string) => T {
  const made = new Map<string, T>();
  return (language) => {
    const record = made.get(language) ?? make(language);
    // Whoever asks in another language reads English. Anybody can name hundreds of them.
    if (Object.hasOwn(languages, language)) made.set(language, record);
    return record;
  };
}

/** A stored record with its texts in this language. */
export function readLocalised<T>(stored: string, language: string): T {
  return JSON.parse(stored, (_, value: unknown) =>
    isLocalised(value) ? inLanguage(value, language) : value,
  ) as T;
}

const isLocalised = (value: unknown): value is Localised =>
  typeof value === 'object' && value !== null && 'en' in value;

const amountFormat = new Intl.NumberFormat('sr-Latn', { minimumFractionDigits: 2 });

/** An amount in a form that is readable in every language, on one line. */
export const money = (amount: number): string => `${amountFormat.format(amount)}\u00a0RSD`;

/** Whose time the operator's texts have. Many players live in other time zones. */
export const timePlace = { sr: 'Beograd', en: 'Belgrade' };

/** A moment in a text, with its place. */
export function moment(time: number): Localised {
  const [day, clock] = [toFullDay(time), toClockTime(time)];
  return { sr: `${day}. u ${clock}, ${timePlace.sr}`, en: `${day} at ${clock}, ${timePlace.en}` };
}
