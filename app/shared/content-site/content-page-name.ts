/** The parts of an address after its language; undefined for the home page. */
function wordsAfter(language: string, address: string): string[] | undefined {
  return address.split(`/${language}/`)[1]?.split('/');
}

/** The name under which the content site keeps the text for a page of the client. */
export function contentPageName(address: string, language: string, isGame: boolean): string {
  const words = wordsAfter(language, address);
  if (!words) return `cb-home-${language}`;
  // All games share one text.
  return `cb-${isGame ? words[0] : words.join('-')}`;
}

/** All games share one text. This puts the name of the game from the address into it. */
export function nameGame(markup: string, language: string, address: string): string {
  const [path] = address.split('?');
  const [, provider = '', id = '', name = ''] = wordsAfter(language, path) ?? [];
  const title = name
    .split('-')
    .map((word) => `${word.charAt(0).toUpperCase()}${word.slice(1)} `)
    .join('');
  return markup
    .replace('$provider', () => asText(provider))
    .replace('$id', () => asText(id))
    .replace('$name', () => asText(title));
}

/** Anybody can write an address, so nothing in it may become markup. */
function asText(word: string): string {
  return word.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}
