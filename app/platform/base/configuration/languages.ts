import table from '../../../../assets/languages.json' with { type: 'json' };

/** Facts about a language that are built into the client, which needs them before the back end has sent any texts. */
interface Language {
  /** Its name, as the player reads it where he chooses. */
  name: string;
  /** The form in which dates are written. */
  locale: string;
  /** Words in paths, by key. Those that are missing are in English. */
  paths: Partial<Record<string, string>>;
}

/** By the code of the language, such as `sr`. A language that is not listed has English paths. */
export const languages: Partial<Record<string, Language>> = table;
