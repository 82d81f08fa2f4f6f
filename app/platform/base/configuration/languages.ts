import table from '../../../../assets/languages.json' with { type: 'json' };

/** What the client itself must know of a language. All other texts come from the back end. */
interface Language {
  /** Its name, as the player reads it where he chooses. */
  name: string;
  /** The form in which dates are written. */
  locale: string;
  /** Words in paths, by key. Those that are missing are in English. */
  paths: Partial<Record<string, string>>;
}

/** By code. A language that is not listed has English paths. */
export const languages: Partial<Record<string, Language>> = table;
